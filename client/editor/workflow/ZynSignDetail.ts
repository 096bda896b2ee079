/*
 * Shows one waiting record and sends the user's decision about it. The server's markup goes into
 * one div that lives as long as the page, with the remark below it and the buttons in the footer.
 * Entering publishes the record's keys again and asks for the markup while that div is still
 * empty. Each button ends in `#sign`, which reads the changed inputs at that moment and leaves the
 * rest, alerts and the way onward included, to `actionPerformed`.
 */
import { html } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { SignStatus, WorkflowEntry } from '../../../wire/workflow/inbox.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hear } from '../../core/news.ts'
import { text } from '../texts.ts'
import { setWorkflowValues } from '../window.ts'
import { actionPerformed, type Inbox } from './actionPerformed.ts'
import { changedInputs } from './changedInputs.ts'
import { isUnclear } from './pendingWorkflows.ts'
import { Remark } from './Remark.ts'
import { firstSection, setWorkflowInnerDiv, showSectionsIn } from './sections.ts'
import { WorkflowRemarksPopup } from './WorkflowRemarksPopup.ts'

/** A record that waits for a signature: what the server tells about it, and the user's decision. */
export class ZynSignDetail extends WallToWallPanel {
  /** The server's markup. */
  readonly #info = Object.assign(document.createElement('div'), { id: firstSection, className: 'fromServer' })
  readonly #remark: Remark

  constructor(
    private readonly inbox: WallToWallPanel & Inbox,
    readonly entry: WorkflowEntry,
  ) {
    super(text.approval, inbox)
    this.element.id = 'M_WorkflowDetail'
    this.setHeaderAt(html`<h1 class="titleLabel" tabindex="-1" title=${text.workflowDetail}>${text.approval}</h1>`, 3)
    const { S, K } = entry.actions
    this.#remark = new Remark({ id: 'signRemark', offered: S ?? K })
    hear('inbox changed', () => this.refresh(), this.left)
  }

  override enter(): void {
    // Once the div has a child, coming back keeps the markup together with what has been typed
    // into it.
    const isFirst = !this.#info.firstChild
    super.enter()
    const { ref_id, ref_ser, obj_name, line_no, create_date } = this.entry
    // Pages of other records may have been open over this one.
    setWorkflowValues({ wf_refId: ref_id, wf_refSrs: ref_ser, wf_objName: obj_name, wf_lineNo: line_no, wf_createDate: create_date })
    showSectionsIn(this)
    if (isFirst) setWorkflowInnerDiv(firstSection, ref_id, ref_ser, obj_name, line_no, create_date, firstSection)
  }

  /**
   * Inputs count against the values they came with: a note typed and then restored is no entry, a
   * single letter in the remark is one.
   */
  override get hasEntry(): boolean {
    return this.#remark.text !== '' || Object.keys(changedInputs(this.#info)).length > 0
  }

  protected draw(): Content {
    const { title, ref_ser, ref_id, create_date, text: about, actions } = this.entry
    this.addSubHeader(
      html`<div class="totals"><span>${title || ref_ser} · ${ref_id} · ${create_date} <strong>${about}</strong></span></div>`,
    )
    // The empty span stands in for the missing button, so that consent stays the second of the
    // three cells.
    const reject = actions.R ? html`<button class="button bad" @click=${this.#reject}>${text.reject}</button>` : html`<span></span>`
    // In doubt there is nothing to press, so the same record can't be signed twice from here.
    const buttons = isUnclear(this.entry)
      ? html`<span></span><span class="unclear" role="status">${text.notKnownYet}</span>`
      : html`${reject}${this.#drawConsent()}`
    this.setFooter(html`<div class="three-columns spaced">${buttons}<span></span></div>`)
    return html`<div class="wrkflowContent">${this.#info}${this.#remark.element}</div>`
  }

  /** Who may sign needn't acknowledge. */
  #drawConsent(): Content {
    const { S, K } = this.entry.actions
    // With both S and K the result is 'S', with K alone 'K', with neither there is no button.
    const status = S ? 'S' : K ? 'K' : undefined
    if (!status) return null
    return html`<button class="button primary" @click=${() => this.#sign(status, this.#remark)}>
      ${icon(check)}${status === 'S' ? text.approve : text.acknowledge}</button>`
  }

  readonly #reject = (): void => new WorkflowRemarksPopup(this.entry, (remark) => this.#sign('R', remark), this.left).show(this.#remark)

  #sign(status: SignStatus, { text: remark, predefined }: Remark): void {
    // Read at the press, not at the drawing; a rejection takes the changed inputs along too.
    void actionPerformed(this.inbox, { entry: this.entry, status, remark, predefined, changes: changedInputs(this.#info) })
  }
}
