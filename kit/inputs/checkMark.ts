import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../icon.ts'

/** The sign of a row that is chosen, or can be. */
export function checkMark(): HTMLElement {
  const mark = Object.assign(document.createElement('span'), { className: 'check' })
  mark.append(icon(check))
  return mark
}
