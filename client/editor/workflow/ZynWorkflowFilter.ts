/*
 * Lets the user choose kinds of records in a sheet that has two modes, told apart by `#ticked`.
 * While it is undefined, a tap on a row finishes at once with that kind; while it is a set, even
 * an empty one, rows are checkboxes and the button in the foot finishes. Each tick replaces the
 * set and draws the whole sheet again. `#finish` closes the sheet and hands the keys to `select`;
 * dismissing it calls nothing, so the earlier choice stays.
 */
import { html } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import check from 'lucide-static/icons/check.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../core/texts.ts'
import { objectMark } from '../../feeds/menus/entryMark.ts'
import { text } from '../texts.ts'
import { groupPending, pendingWorkflows, type WorkflowGroup } from './pendingWorkflows.ts'

/**
 * `classMap` takes away classes that the new object lacks, so the one button changes its look with
 * the mode.
 */
const okStyles = { button: true, primary: true, filterOkBtn: true, 'icon-tick': true }
const selectAllStyles = { button: true, primary: true, filterSelectAllBtn: true }

/** Which kinds of records the inbox shows: a tap chooses one, "Edit" several. */
export class ZynWorkflowFilter {
  readonly #sheet: FormSheet
  /**
   * Read once, so the rows, the marks and the count in `#finish` all speak of the same kinds.
   */
  readonly #groups = groupPending()
  readonly #marks = new Map(this.#groups.map(({ key, title, image }) => [key, objectMark(title, image)]))
  /** The kinds that are ticked, while several are chosen. */
  #ticked?: Set<string>

  /** `select` gets the keys of the chosen kinds; none stands for all. */
  constructor(
    private readonly select: (keys: readonly string[]) => void,
    until: AbortSignal,
  ) {
    // `dismiss` has to be a function that looks up `#sheet` later: the field is not yet set while
    // the sheet is being made.
    this.#sheet = new FormSheet({ styles: 'inboxFilter', until, dismiss: () => this.#sheet.close() })
    this.#draw()
  }

  readonly #draw = (): void => {
    const isEdited = this.#ticked !== undefined
    this.#sheet.show(
      text.filterInbox,
      html`<div class="sheet-head">
          <h2 class="filterTitleLbl">${text.filterInbox}</h2>
          <button type="button" class="button filterButton" id="filterLbl" identifier=${isEdited ? 'Cancel' : 'Edit'} @click=${this.#turn}>
            ${isEdited ? text.Cancel : text.Edit}
          </button>
          ${isEdited ? null : html`<button type="button" class="button cancelButtonIcon icon-cancel" aria-label=${frame.close} @click=${this.#sheet.close}>${icon(x)}</button>`}
        </div>
        <div class="list">
          ${isEdited ? this.#drawSelectAll() : null}
          ${this.#groups.map((group) => this.#drawGroup(group))}
        </div>
        <div class="sheet-foot">
          <button type="button" id="filterSelectAllBtn" class=${classMap(isEdited ? okStyles : selectAllStyles)}
            @click=${() => this.#finish([...(this.#ticked ?? [])])}>${isEdited ? text.ok : text.selectAll}</button>
        </div>`,
    )
  }

  #drawSelectAll(): Content {
    // Called while several are being chosen, hence never undefined here.
    const ticked = this.#ticked!
    const keys = this.#groups.map(({ key }) => key)
    // With 2 of 3 kinds ticked this is false and a tap ticks all 3; the next tap clears them.
    const areAll = keys.every((key) => ticked.has(key))
    return drawRow(html`<span><strong>${text.selectAll}</strong></span>`, areAll, () => this.#tick(areAll ? [] : keys))
  }

  #drawGroup({ key, title, entries }: WorkflowGroup): Content {
    const words = html`${this.#marks.get(key)}<span><strong>${title}</strong><small>${entries.length} ${text.pending}</small></span>`
    const ticked = this.#ticked
    if (!ticked) return drawRow(words, undefined, () => this.#finish([key]), key)
    // With A and B ticked, a tap on B leaves A, and a tap on C gives A, B, C.
    const others = [...ticked].filter((one) => one !== key)
    return drawRow(words, ticked.has(key), () => this.#tick(ticked.has(key) ? others : [...others, key]), key)
  }

  #tick(keys: readonly string[]): void {
    this.#ticked = new Set(keys)
    this.#draw()
  }

  readonly #turn = (): void => {
    // Ticks start from the filter in use. Leftover keys would spoil the count in `#finish`: with
    // kinds A and B and a choice of A and C, two keys would pass for all.
    const { chosen } = pendingWorkflows()
    // Of a chosen kind everything may have been signed by now.
    const ticked = this.#groups.flatMap(({ key }) => (chosen.has(key) ? key : []))
    this.#ticked = this.#ticked ? undefined : new Set(ticked)
    this.#draw()
  }

  #finish(keys: readonly string[]): void {
    this.#sheet.close()
    // Of 3 kinds, 2 keys go on as they are; all 3 become an empty list, the same as none ticked.
    this.select(keys.length === this.#groups.length ? [] : keys)
  }
}

/** `isTicked`: nothing where a tap chooses the row by itself. */
function drawRow(words: Content, isTicked: boolean | undefined, tap: () => void, object = ''): Content {
  // Compared with undefined, for a row that is merely not ticked must remain a checkbox.
  if (isTicked === undefined) return html`<button type="button" class="row short" objName=${object} @click=${tap}>${words}</button>`
  return html`<button type="button" class="row short" role="checkbox" aria-checked=${String(isTicked)} objName=${object} @click=${tap}>
    <span class="check">${icon(check)}</span>${words}</button>`
}
