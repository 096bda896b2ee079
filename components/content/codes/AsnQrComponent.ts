import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import printer from 'lucide-static/icons/printer.svg?raw'
import qrCode from 'lucide-static/icons/qr-code.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { restButtons } from '../../../kit/restButtons.ts'
import { numberOfLabel, type ShippingLabel } from '../../../wire/fieldForce/shippingLabels.ts'
import type { HostAnswer, HostChange } from '../../host/askServer.ts'
import { drawFailure, spinner } from '../../host/drawWaiting.ts'
import { tellFailure } from '../../host/messages.ts'
import { getHostURL } from '../../host/serverAddress.ts'
import { counted } from '../counted.ts'
import { FieldScreen } from '../FieldScreen.ts'
import { AsnQrService } from './AsnQrService.ts'
import { drawCode } from './drawCode.ts'
import { printArea } from './printArea.ts'
import '../../host/controls/choices/QVSelectComponent.ts'

/** The labels of an advance shipping notice: a code for each item, to be scanned when the goods come. */
@customElement('asn-qr')
export class AsnQrComponent extends FieldScreen {
  /** Labels are looked for. */
  @state() private generateAsn = true
  /** Their codes are to be made anew: which of them? */
  @state() private reGenerateAsn = false
  @state() private showQrCode = false
  @state() private isLoading = false
  /** Why the labels haven't come. */
  @state() private problem = ''
  @state() private jsonData: readonly ShippingLabel[] = []
  /** What each label's code holds. */
  private displayData: readonly ShippingLabel[] = []
  private readonly inputBox = Object.assign(document.createElement('input'), {
    type: 'search',
    name: 'asnNo',
    placeholder: 'Number of the notice',
    ariaLabel: 'Number of the notice',
    enterKeyHint: 'search',
    autocomplete: 'off',
    autofocus: true,
  })
  private notice = ''
  /** The places of the first and the last label whose codes are to be made anew. */
  private first = 0
  private last = 0
  private asking = new AbortController()

  override goBack(): void {
    if (this.reGenerateAsn) this.choose(false)
    else super.goBack()
  }

  private readonly find = (event: Event): void => {
    event.preventDefault()
    const notice = this.inputBox.value.trim()
    if (!notice) return
    this.notice = notice
    this.inputBox.blur() // the keyboard would cover the labels
    this.choose(false)
    this.show([])
    this.load()
  }

  private readonly load = (): void => void this.take((until) => AsnQrService.getQRData(this.notice, until))

  /** First it asks for which labels, then it has the server make their codes anew. */
  private readonly regenerate = (): void => {
    const { reGenerateAsn, notice, first, last, jsonData } = this
    const number = (place: number): string => numberOfLabel(jsonData[place]!, place)
    if (reGenerateAsn) void this.take(() => AsnQrService.regenrateQrData(notice, number(first), number(last)))
    else this.choose(true)
  }

  private choose(isRenewed: boolean): void {
    restButtons(this)
    this.generateAsn = !isRenewed
    this.reGenerateAsn = isRenewed
    this.first = 0
    this.last = this.jsonData.length - 1
  }

  /** Only the last question counts. */
  private async take(
    ask: (until: AbortSignal) => Promise<HostAnswer<ShippingLabel[]> | HostChange<ShippingLabel[] | undefined>>,
  ): Promise<void> {
    const { notice } = this
    this.asking.abort()
    const asking = endingWith(this.ended)
    this.asking = asking
    this.isLoading = true
    const answer = await ask(asking.signal)
    if (asking.signal.aborted) {
      // Labels that were looked for again meanwhile may have the old codes.
      const isNewer = answer.kind === 'reply' || answer.kind === 'unknown'
      if (isNewer && notice === this.notice && !this.ended.aborted) this.fetchAnew()
      // Whoever has gone on learns all the same that the codes are still the old ones, or may be.
      return answer.kind === 'reply' || answer.kind === 'failed' ? undefined : tellFailure(answer)
    }
    this.isLoading = false
    // Some servers answer with the renewed labels alone: then those of the whole notice are asked for.
    if (answer.kind === 'reply' && answer.reply && answer.reply.length >= this.jsonData.length) {
      this.show(answer.reply)
      this.choose(false)
    } else if (answer.kind === 'reply') this.fetchAnew()
    else if (!this.showQrCode) this.problem = answer.message
    else {
      if (answer.kind === 'unknown') this.fetchAnew()
      await tellFailure(answer)
    }
  }

  /** The codes may be new by now: somebody could print the old ones. */
  private fetchAnew(): void {
    this.show([])
    this.choose(false)
    this.load()
  }

  private show(labels: readonly ShippingLabel[]): void {
    this.jsonData = labels
    this.displayData = labels
    this.showQrCode = labels.length > 0
    this.problem = ''
  }

  protected override render(): TemplateResult {
    const { generateAsn, reGenerateAsn, showQrCode, isLoading, jsonData } = this
    const print = html`<button type="button" class="button" aria-label="Print" @click=${() => printArea(this.querySelector('#area-to-print')!)}>${icon(printer)}</button>`
    const notice = html`<form class="search" role="search" @submit=${this.find}>
      ${icon(search)}${this.inputBox}${showQrCode ? html`<small>${counted(jsonData.length, 'label')}</small>` : nothing}
    </form>`
    return this.drawScreen(
      {
        title: 'Shipping notice',
        // Phones have no printer.
        action: showQrCode && !isLoading && !getHostURL() ? print : undefined,
        below: generateAsn ? notice : html`<div class="totals"><span>Shipping notice <strong>${this.notice}</strong></span></div>`,
        foot: showQrCode ? this.drawFoot() : undefined,
      },
      html`${reGenerateAsn ? this.drawChoice() : nothing}${isLoading ? spinner : this.drawLabels()}`,
    )
  }

  private drawFoot(): TemplateResult {
    const { isLoading, reGenerateAsn } = this
    const cancel = html`<button type="button" class="button" @click=${() => this.choose(false)}>Cancel</button>`
    return html`${reGenerateAsn ? cancel : html`<span></span>`}
      <button type="button" class="button primary" ?disabled=${isLoading} @click=${this.regenerate}>Regenerate</button><span></span>`
  }

  private drawChoice(): TemplateResult {
    const options = (): TemplateResult[] =>
      this.jsonData.map(
        (label, place) =>
          html`<qv-option value=${place}>${[numberOfLabel(label, place), label.item_code, label.lot_sl].filter(Boolean).join(' · ')}</qv-option>`,
      )
    return html`<div class="fields">
      <qv-select label="From label" .qvValue=${String(this.first)} @valueChange=${({ detail }: CustomEvent) => this.bound(Number(detail), this.last)}>${options()}</qv-select>
      <qv-select label="To label" .qvValue=${String(this.last)} @valueChange=${({ detail }: CustomEvent) => this.bound(this.first, Number(detail))}>${options()}</qv-select>
    </div>`
  }

  /** The last one never stands before the first. */
  private bound(...ends: [number, number]): void {
    this.first = Math.min(...ends)
    this.last = Math.max(...ends)
    this.requestUpdate()
  }

  private drawLabels(): TemplateResult {
    const { showQrCode, jsonData, displayData, problem, notice } = this
    if (problem) return drawFailure(problem, this.load)
    if (!showQrCode)
      return notice
        ? html`<div class="empty" role="alert">${icon(qrCode)}<strong>There are no labels for “${notice}”.</strong>Please check the number.</div>`
        : html`<div class="empty">${icon(qrCode)}<strong>Labels for goods on their way</strong>Type the number of their shipping notice.</div>`
    return html`<ul id="area-to-print" class="qrLabels">
      ${jsonData.map(
        ({ item_code, lot_sl, site_name }, place) => html`<li>
          ${drawCode(JSON.stringify(displayData[place], null, 2), 135)}
          <strong>${item_code}</strong><span>${lot_sl}</span><small>${site_name}</small>
        </li>`,
      )}
    </ul>`
  }
}
