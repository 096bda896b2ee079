import { html } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import { keyed } from 'lit/directives/keyed.js'
import { styleMap } from 'lit/directives/style-map.js'
import grip from 'lucide-static/icons/grip-horizontal.svg?raw'
import { isOnline } from '../../../../bridges/phone/network.ts'
import { icon } from '../../../../kit/icon.ts'
import { periodOf } from '../../../../kit/texts/dates.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { monthReportPath } from '../../../../wire/calendar/calendarFiles.ts'
import { enterForFrame } from '../../../core/frame/serverFrame.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { serverPage } from '../../../core/requests/address.ts'
import { text } from '../../texts.ts'
import { monthAndYear } from '../grid/dateWords.ts'

/** The month in figures, as the server draws it: above the days, where it hides nothing, or where its user has put it. */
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
    const isThere = (await enterForFrame({ unattended: true })) === 'known'
    const address = isThere ? serverPage(monthReportPath(this.report, periodOf(month))) : ''
    if (number !== this.#asked) return
    this.#shown = address ? { month, address, number } : undefined
    this.changed()
  }

  draw(): Content {
    // A frame loads anew whenever its page comes back.
    if (!this.#shown || !isOnline()) return null
    const { month, address, number } = this.#shown
    const title = fillIn(text.inFigures, monthAndYear(month))
    const place = this.#place
    return html`<div id="calendarReport" class=${classMap({ calendarReport: true, placed: place !== undefined })}
      style=${styleMap(place ? { '--left': `${place.left}px`, '--top': `${place.top}px` } : {})}>
      <span id="dragPositioner" class="dbrDraggerIcon" @pointerdown=${this.#drag}>${icon(grip)}</span>
      ${keyed(number, html`<iframe title=${title} src=${address} @load=${this.#look}></iframe>`)}
    </div>`
  }

  /** A refusal comes as data, and what stands before the server sends pages of its own: neither is to be shown. */
  #look = ({ currentTarget }: Event): void => {
    const { contentDocument: page, contentWindow } = currentTarget as HTMLIFrameElement
    if (!page) return
    const [visit] = contentWindow!.performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    // Not every web view tells the status.
    const status = visit?.responseStatus ?? 0
    if (page.contentType.includes('html') && status < 400) return
    this.#shown = undefined
    this.changed()
  }

  #drag = (press: PointerEvent): void => {
    const handle = press.currentTarget as HTMLElement
    const { left, top } = handle.closest('.calendarReport')!.getBoundingClientRect()
    press.preventDefault()
    handle.setPointerCapture(press.pointerId)
    const ended = new AbortController()
    const follow = ({ clientX, clientY }: PointerEvent): void => {
      this.#place = { left: left + clientX - press.clientX, top: top + clientY - press.clientY }
      this.changed()
    }
    handle.addEventListener('pointermove', follow, { signal: ended.signal })
    for (const end of ['pointerup', 'pointercancel']) handle.addEventListener(end, () => ended.abort(), { signal: ended.signal })
  }
}
