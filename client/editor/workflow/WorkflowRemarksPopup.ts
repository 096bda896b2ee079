import { html } from 'lit'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { WorkflowEntry } from '../../../wire/workflow/inbox.ts'
import { FormSheet } from '../../core/frame/FormSheet.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { text } from '../texts.ts'
import { Remark } from './Remark.ts'

/** Says why a record is rejected. What has been typed stays there until the server has taken it. */
export class WorkflowRemarksPopup {
  readonly #sheet: FormSheet

  /** `reject` gets the remark; `close` ends the popup. */
  constructor(
    private readonly entry: WorkflowEntry,
    private readonly reject: (remark: Remark, close: () => void) => void,
    until: AbortSignal,
  ) {
    const dismiss = (): void => this.#sheet.close()
    this.#sheet = new FormSheet({ styles: 'apprvRejectPopupPnl', glass: 'bgGlass apprvRejectPnlGlass', until, dismiss })
  }

  /** `before`: what the user has said on the page. It follows him: who closes the popup to look once more loses no word. */
  show(before?: Remark): void {
    const { entry } = this
    const title = fillIn(text.rejectOne, entry.ref_id)
    const remark = new Remark({ id: 'rejectRemark', offered: entry.actions.R, isRequired: true, typed: before?.typed })
    this.#sheet.closed.addEventListener('abort', () => before?.change({ typed: remark.typed }))
    const { close } = this.#sheet
    this.#sheet.show(
      title,
      html`<div class="sheet-head wrkflwRmKlHdrPnl"><h2 class="aprRejHdrLbl">${title}</h2></div>
        ${remark.element}
        <div class="sheet-foot two wrkflwRmKFtrPnl">
          <button type="button" class="button footerActionBtn icon-cancel" id="cancelButtonIcon" @click=${close}>${text.Cancel}</button>
          <button type="button" class="button danger icon-tick" id="doneButtonIcon" @click=${() => this.#finish(remark)}>${text.reject}</button>
        </div>`,
    )
  }
  async #finish(remark: Remark): Promise<void> {
    if (remark.text) return this.reject(remark, this.#sheet.close)
    await ZynAlert.showAlert(text.enterRemarks)
    remark.askFor()
  }
}
