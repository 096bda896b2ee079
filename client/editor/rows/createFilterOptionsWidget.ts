import listFilter from 'lucide-static/icons/list-filter.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { PopupOptions } from '../../core/frame/PopupOptions.ts'
import { text } from '../texts.ts'

const labels = ['All', 'Selected', 'Unselected', 'None'] as const

/** The filter of a form from which rows are chosen: it shows all rows, the chosen ones or the others. */
export function createFilterOptionsWidget(
  formNo: number,
  commands: Record<(typeof labels)[number], () => void>,
  until: AbortSignal,
): HTMLElement {
  const button = Object.assign(document.createElement('button'), {
    ...{ id: `ParentUtil_createFilterOptionsWidget_${formNo}_Filter`, className: 'button filterIcon', ariaLabel: text.filter },
  })
  button.append(icon(listFilter))
  button.onclick = () =>
    new PopupOptions(
      text.filter,
      labels.map((label) => ({ text: text[label], run: commands[label] })),
    ).show(until, button)
  return button
}
