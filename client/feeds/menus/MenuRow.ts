/*
 * Draws one menu entry into an element that lasts. The constructor builds the element and what
 * doesn't change in it; `refresh` then renders the rest again, by the state of the network, of the
 * entry and of the page that is shown. With swipe actions a frame lies around the touch entry and
 * becomes `element`; otherwise both are the same.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import lock from 'lucide-static/icons/lock.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { shownPage } from '../../core/frame/besideMenu.ts'
import type { Side } from '../../core/frame/gestures/FeedSwipeHandler.ts'
import { listenToRow } from '../../core/frame/gestures/rowGestures.ts'
import type { SwipeAction } from '../../core/frame/gestures/swipeStrips.ts'
import { ZynTouchEntry } from '../../core/frame/gestures/ZynTouchEntry.ts'
import { text } from '../texts.ts'
import { accessMark, entryMark } from './entryMark.ts'
import { isFolder, isFrozen, needsNetwork } from './openObject.ts'

export type SwipeActions = Record<Side, readonly SwipeAction[]>

/** A line of the explorer or the favourites. It stays the same element; what it says follows the network. */
export class MenuRow {
  /** The line itself, or what also holds the buttons that a swipe brings out. */
  readonly element: HTMLElement
  /**
   * Takes the content, the focus and the marks of state, also where `element` is the frame around
   * it.
   */
  private readonly touch: ZynTouchEntry
  /**
   * Made once and put into each drawing again, as is `access`.
   */
  private readonly mark: HTMLElement
  private readonly access: HTMLElement | null
  /** Without a title there is nothing to tap yet. */
  private readonly isPending: boolean

  constructor(
    private readonly entry: ExplorerMenuEntry,
    private readonly menu: string,
    open: () => void,
    swipeActions?: SwipeActions,
  ) {
    this.mark = entryMark(entry)
    this.access = entry.adHoc.toLowerCase() === 'y' ? accessMark() : null
    // An entry whose title is blank has not come fully yet.
    this.isPending = !entry.title.trim()
    this.touch = new ZynTouchEntry(null, this.isPending ? null : open)
    this.touch.element.classList.add('row', 'short', 'favaAndOptionMenuPanel')
    // A pending row gets no frame, and so neither swipe buttons nor a long press.
    this.element = swipeActions && !this.isPending ? this.frame(open, swipeActions) : this.touch.element
    Object.assign(this.element, { id: entry.id, title: entry.title })
    // Comes last, for the drawing needs the mark, the access sign and `isPending`.
    this.refresh()
  }

  focus(): void {
    this.touch.element.focus({ preventScroll: true })
  }

  refresh(): void {
    const { entry } = this
    const { element } = this.touch
    element.classList.toggle('away', isFrozen(entry) || needsNetwork(entry))
    // Null takes the attribute away, so that a row loses its mark when another page is shown.
    element.ariaCurrent = shownPage(entry.id) ? 'page' : null
    render(this.isPending ? this.drawPending() : this.draw(), element)
  }

  /**
   * A long press on the frame does the same as a tap.
   */
  private frame(open: () => void, swipeActions: SwipeActions): HTMLElement {
    const frame = Object.assign(document.createElement('div'), { className: 'swipeHorPnl' })
    frame.append(this.touch.element)
    listenToRow(frame, { onLongPress: open, actions: () => swipeActions })
    return frame
  }

  private draw(): TemplateResult {
    const { entry } = this
    const style = isFrozen(entry) ? 'Zynfavourite-list-freez' : 'favaAndOptionPanelSpan Zynfavourite-list'
    // An empty string draws no second line, as `&&` then hands on the empty string itself.
    const second = this.secondLine()
    return html`${this.mark}
      <span class="favaAndOptionSecondDiv">
        <strong class=${style}>${entry.title}</strong>
        ${second && html`<small class="favaAndOptionPanelSecondSpan Zynfavourite-list1">${second}</small>`}
      </span>
      ${this.access}
      ${isFolder(entry) ? this.arrow() : isFrozen(entry) ? icon(lock) : nothing}`
  }

  /** What the user should know before he taps. */
  private secondLine(): string {
    // The freeze message goes before the need for a network, and either takes the place of the
    // comment.
    const { entry } = this
    if (isFrozen(entry)) return entry.freezeMessage
    return needsNetwork(entry) ? text.needsNetwork : entry.comment
  }

  private arrow(): Node {
    const arrow = icon(chevron) as Element
    // The id follows the title: "Sales" gives "nextMenuIcon_Sales".
    arrow.id = `nextMenuIcon_${this.entry.title}`
    arrow.classList.add('nextMenuIconArrow')
    return arrow
  }

  private drawPending(): TemplateResult {
    return html`<span class="pendingLabelStyle">${text.loadingMenu}${this.menu}${text.menu}</span>`
  }
}
