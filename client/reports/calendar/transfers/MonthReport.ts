import { html, nothing } from 'lit'
import { keyed } from 'lit/directives/keyed.js'
import { styleMap } from 'lit/directives/style-map.js'
import grip from 'lucide-static/icons/grip-horizontal.svg?raw'
import { isOnline } from '../../../../bridges/phone/network.ts'
import { icon } from '../../../../kit/icon.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { periodOf } from '../../../../wire/calendar/calendarEntries.ts'
import { monthReportPath } from '../../../../wire/calendar/calendarFiles.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { serverPage } from '../../../core/requests/address.ts'
import { enterServer } from '../../../core/requests/serverSession.ts'
import { text } from '../../texts.ts'
import { monthAndYear } from '../grid/dateWords.ts'

/** The month in figures, as the server draws it: above the days, or where its user has put it. */
export class MonthReport {
  #shown?: { month: Date; address: string; number: number }
  #asked = 0
  /** Where it lies, once it has been dragged. */
  #place?: { left: number; top: number }

  constructor(
    private readonly report: string,
    private readonly changed: () => void,
  ) {}

  /** The figures may be others after each change. */
  async showCalendarReportFrame(month: Date): Promise<void> {
    if (!this.report) return
    const number = ++this.#asked
    const address =
      isOnline() && (await enterServer({ unattended: true })) === 'known' ? serverPage(monthReportPath(this.report, periodOf(month))) : ''
    if (number !== this.#asked) return
    this.#shown = address ? { month, address, number } : undefined
    this.changed()
  }

  draw(): Content {
    // A frame loads anew whenever its page comes back.
    if (!this.#shown || !isOnline()) return null
    const { month, address, number } = this.#shown
    const title = fillIn(text.inFigures, monthAndYear(month))
    const place = this.#place && { left: `${this.#place.left}px`, top: `${this.#place.top}px`, right: 'auto', bottom: 'auto' }
    return html`<div id="calendarReport" class="calendarReport" style=${place ? styleMap(place) : nothing}>
      <span id="dragPositioner" class="dbrDraggerIcon" @pointerdown=${this.#drag}>${icon(grip)}</span>
      ${keyed(number, html`<iframe title=${title} src=${address} @load=${this.#look}></iframe>`)}
    </div>`
  }

  /** A refusal comes as data, and is nothing to be shown. */
  #look = ({ currentTarget }: Event): void => {
    const page = (currentTarget as HTMLIFrameElement).contentDocument
    if (!page || page.contentType.includes('html')) return
    this.#shown = undefined
    this.changed()
  }

  #drag = (press: PointerEvent): void => {
    const handle = press.currentTarget as HTMLElement
    const { left, top, width, height } = handle.closest('.calendarReport')!.getBoundingClientRect()
    press.preventDefault()
    handle.setPointerCapture(press.pointerId)
    const ended = new AbortController()
    const inside = (value: number, most: number): number => Math.min(Math.max(value, 0), most)
    const follow = ({ clientX, clientY }: PointerEvent): void => {
      const [x, y] = [left + clientX - press.clientX, top + clientY - press.clientY]
      this.#place = { left: inside(x, innerWidth - width), top: inside(y, innerHeight - height) }
      this.changed()
    }
    handle.addEventListener('pointermove', follow, { signal: ended.signal })
    for (const end of ['pointerup', 'pointercancel']) handle.addEventListener(end, () => ended.abort(), { signal: ended.signal })
  }
}
