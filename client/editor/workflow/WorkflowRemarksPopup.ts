/*
 * Asks for the reason before a waiting record is rejected, and hands it to `reject` once there is
 * one. `show` makes a fresh `Remark` and draws it; news of the inbox then either draws the sheet
 * again or closes it, when the record is gone.
 */
import { html } from 'lit'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { WorkflowEntry } from '../../../wire/workflow/inbox.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { hear } from '../../core/news.ts'
import { text } from '../texts.ts'
import { isGone, isUnclear } from './pendingWorkflows.ts'
import { Remark } from './Remark.ts'

/** Says why a record is rejected. What has been typed stays there until the record doesn't wait any more. */
export class WorkflowRemarksPopup {
  readonly #sheet: FormSheet
  #remark?: Remark
  /**
   * Whether the page takes the words back on closing. If so, nothing is lost, and leaving needs no
   * question.
   */
  #isKept = false

  constructor(
    private readonly entry: WorkflowEntry,
    private readonly reject: (remark: Remark) => void,
    until: AbortSignal,
  ) {
    this.#sheet = new FormSheet({
      styles: 'apprvRejectPopupPnl',
      glass: 'bgGlass apprvRejectPnlGlass',
      until,
      dismiss: this.#leave,
      entry: this,
    })
  }

  get hasEntry(): boolean {
    return Boolean(this.#remark?.text)
  }

  /** `before`: what the user has said on the page. It follows him: who closes the popup to look once more loses no word. */
  show(before?: Remark): void {
    // Only typed words are carried over; a remark chosen on the page has to be chosen again here.
    const remark = new Remark({ id: 'rejectRemark', offered: this.entry.actions.R, isRequired: true, typed: before?.typed })
    this.#remark = remark
    this.#isKept = Boolean(before)
    const { closed, close } = this.#sheet
    // Runs however the sheet is closed, so the page gets the latest wording.
    closed.addEventListener('abort', () => before?.change({ typed: remark.typed }))
    hear('inbox changed', () => (isGone(this.entry) ? close() : this.#draw(remark)), closed)
    this.#draw(remark)
  }

  readonly #leave = (): void => void leaveEntry(this.#isKept ? undefined : this, ZynAlert.mayDrop, this.#sheet.close)

  /**
   * Can run while the user types: the remark keeps its element, so the words stay. While the
   * outcome is unclear, a notice replaces the button, and nobody can reject twice.
   */
  #draw(remark: Remark): void {
    const title = fillIn(text.rejectOne, this.entry.ref_id)
    this.#sheet.show(
      title,
      html`<div class="sheet-head wrkflwRmKlHdrPnl"><h2 class="aprRejHdrLbl">${title}</h2></div>
        ${remark.element}
        <div class="sheet-foot two wrkflwRmKFtrPnl">
          <button type="button" class="button footerActionBtn icon-cancel" id="cancelButtonIcon" @click=${this.#leave}>${text.Cancel}</button>
          ${
            isUnclear(this.entry)
              ? html`<span class="unclear" role="status">${text.notKnownYet}</span>`
              : html`<button type="button" class="button danger icon-tick" id="doneButtonIcon" @click=${() => this.#finish(remark)}>${text.reject}</button>`
          }
        </div>`,
    )
  }

  /**
   * Blanks alone don't count as a reason, but a chosen remark does.
   */
  async #finish(remark: Remark): Promise<void> {
    if (remark.text) return this.reject(remark)
    await ZynAlert.showAlert(text.enterRemarks)
    remark.askFor()
  }
}
