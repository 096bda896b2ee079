import { html, render } from 'lit'
import left from 'lucide-static/icons/chevron-left.svg?raw'
import right from 'lucide-static/icons/chevron-right.svg?raw'
import rowsDrawing from 'lucide-static/icons/rows-3.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { language } from '../../../../kit/texts/language.ts'
import { askRange } from '../popups/askRange.ts'
import type { Content } from '../WallToWallPanel.ts'
import { text } from './texts.ts'

/** What a table shows of its rows. */
interface Display {
  /** The rows before the first one that is shown. */
  start: number
  length: number
  count: number
  /** False as long as there may be more rows than are counted. */
  isExact?: boolean
}

const written = (count: number): string => count.toLocaleString(language)

/** What the pager says: "Displaying records 21-25 of 1,000". */
export function pagerLabel({ start, length, count, isExact = true }: Display): string {
  if (!count) return text.noData
  const from = start + 1
  const to = Math.max(Math.min(count, start + length), from)
  const words = isExact ? text.records : text.recordsOver
  return fillIn(words, written(from), written(to), written(count))
}

/** Leads through a long table page by page. `go` shows the rows from there on, so many at once. */
export class RecordPager {
  readonly element = Object.assign(document.createElement('nav'), { className: 'recordPager' })

  constructor(
    private readonly go: (start: number, length: number) => void,
    private readonly until: AbortSignal,
  ) {}

  onRangeOrRowCountChanged(display: Display): void {
    const { start, length, count } = display
    const button = (className: string, title: string, drawing: string, to: number, isPossible: boolean): Content =>
      html`<button class="button ${className}" title=${title} aria-label=${title} ?disabled=${!isPossible} @click=${() => this.go(to, length)}>${icon(drawing)}</button>`
    const choose = ({ currentTarget }: Event): void =>
      askRange(currentTarget as Element, length, (one) => this.go(start - (start % one), one), this.until)
    render(
      html`<span class="pagerLabel" role="status">${pagerLabel(display)}</span>
        <button class="button zynPager-setting" title=${text.rowsAtOnce} aria-label=${text.rowsAtOnce} @click=${choose}>${icon(rowsDrawing)}</button>
        ${button('prevPageButton', text.previousPage, left, Math.max(start - length, 0), start > 0 && count > 0)}
        ${button('nextPageButton', text.nextPage, right, start + length, start + length < count)}`,
      this.element,
    )
  }
}
