/*
 * Draws one menu entry into an element that is made once and kept. The constructor and later
 * callers both go through `refresh`, which reads anew whether the entry is frozen, lacks the
 * network or is the page now shown, and renders into that same element. An entry with a blank
 * title is drawn as still loading.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import key from 'lucide-static/icons/key-round.svg?raw'
import lock from 'lucide-static/icons/lock.svg?raw'
import { icon } from '../../kit/icon.ts'
import type { ExplorerMenuEntry } from '../../wire/explorer.ts'
import { ZynTouchEntry } from '../core/ZynTouchEntry.ts'
import { entryMark } from './entryMark.ts'
import { isFolder, isFrozen, needsNetwork, shownPage } from './openObject.ts'
import { text } from './texts.ts'

/** A line of the explorer or the favourites. It stays the same element; what it says follows the network. */
export class MenuRow {
  private readonly touch: ZynTouchEntry
  private readonly mark: HTMLElement

  constructor(
    private readonly entry: ExplorerMenuEntry,
    private readonly menu: string,
    open: () => void,
  ) {
    // Made once and put into each drawing again, unlike the arrow, which is built anew.
    this.mark = entryMark(entry)
    // Whether a tap opens anything is settled here for good: a row that starts with a blank title
    // has no `open`, and `refresh` doesn't give it one.
    this.touch = new ZynTouchEntry(null, entry.title.trim() ? open : null)
    this.element.classList.add('row', 'short', 'favaAndOptionMenuPanel')
    Object.assign(this.element, { id: entry.id, title: entry.title })
    this.refresh()
  }

  get element(): HTMLElement {
    return this.touch.element
  }

  refresh(): void {
    const { entry, element } = this
    element.classList.toggle('away', isFrozen(entry) || needsNetwork(entry))
    element.ariaCurrent = shownPage(entry) ? 'page' : null
    render(entry.title.trim() ? this.draw() : this.drawPending(), element)
  }

  private draw(): TemplateResult {
    const { entry } = this
    const style = isFrozen(entry) ? 'Zynfavourite-list-freez' : 'favaAndOptionPanelSpan Zynfavourite-list'
    const second = this.secondLine()
    return html`${this.mark}
      <span class="favaAndOptionSecondDiv">
        <strong class=${style}>${entry.title}</strong>
        ${second && html`<small class="favaAndOptionPanelSecondSpan Zynfavourite-list1">${second}</small>`}
      </span>
      ${entry.adHoc.toLowerCase() === 'y' ? html`<span class="badge grantAccess" role="img" aria-label=${text.adHoc}>${icon(key)}</span>` : nothing}
      ${isFolder(entry) ? this.arrow() : isFrozen(entry) ? icon(lock) : nothing}`
  }

  /** What the user should know before he taps. */
  private secondLine(): string {
    const { entry } = this
    // The order matters: a frozen entry that also needs the network shows its freeze message. An
    // empty result leaves out the second line altogether.
    if (isFrozen(entry)) return entry.freezeMessage
    return needsNetwork(entry) ? text.needsNetwork : entry.comment
  }

  private arrow(): Node {
    const arrow = icon(chevron) as Element
    arrow.id = `nextMenuIcon_${this.entry.title}`
    arrow.classList.add('nextMenuIconArrow')
    return arrow
  }

  private drawPending(): TemplateResult {
    return html`<span class="pendingLabelStyle">${text.loadingMenu}${this.menu}${text.menu}</span>`
  }
}
