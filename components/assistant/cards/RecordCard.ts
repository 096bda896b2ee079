/*
 * Shows the details of a single record, with one custom element for each entry in the two lists of
 * cards. A changed key starts a lookup, whose replies land in a reactive field and redraw the card
 * as details, spinner, failure or empty notice. The element for business partners looks nothing up
 * itself: it picks one of the others by a letter and hands it the code.
 */
import { html, type TemplateResult } from 'lit'
import { state } from 'lit/decorators.js'
import { BehaviorSubject, EMPTY, type Observable, switchAll } from 'rxjs'
import { drawFailure, spinner } from '../../host/drawWaiting.ts'
import { input } from '../../host/HostElement.ts'
import type { PophelpReply } from '../../host/lookups/PophelpService.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { CardDataService } from './CardDataService.ts'
import { type CardRecord, listCards } from './listCards.ts'
import { partnerCards } from './partnerCards.ts'

/** Tells of one record, which its load data name, or the card around it. */
abstract class RecordCard extends HostComponent {
  @input(undefined, { attribute: false }) sunCode = ''
  @state() private reply: PophelpReply = { kind: 'rows', rows: [], filter: '' }
  protected abstract readonly objectName: string
  protected abstract readonly drawRecord: (record: CardRecord) => TemplateResult
  /**
   * Starts equal to a missing key, so a card that names no record asks for nothing and shows the
   * empty notice.
   */
  #key = ''
  /**
   * Each lookup is pushed here as a stream of its own; switchAll drops the former one, so a late
   * reply for the previous record can't replace the current one.
   */
  readonly #sources = new BehaviorSubject<Observable<PophelpReply>>(EMPTY)

  constructor() {
    super()
    this.follow(this.#sources.pipe(switchAll()), (reply) => {
      this.reply = reply
    })
  }

  /** A card that is cached is shown again for another record. */
  protected override willUpdate(): void {
    const key = this.sunCode || CardDataService.getFieldValue(this.pluginMetadata)
    if (key === this.#key) return
    this.#key = key
    this.load()
  }

  /**
   * Bound as an arrow because the failure notice calls it too: that repeats the lookup with the
   * same key, which willUpdate would skip.
   */
  private readonly load = (): void => this.#sources.next(CardDataService.getDataByColumn(this.objectName, this.#key))

  protected override render(): TemplateResult {
    const { reply } = this
    const [record] = reply.kind === 'rows' ? reply.rows : []
    return html`<div class="record-card">${record ? this.drawRecord(record) : this.noDataTempl(reply)}</div>`
  }

  private noDataTempl(reply: PophelpReply): TemplateResult {
    if (reply.kind === 'failed') return drawFailure('The details could not be loaded', this.load, { more: reply.reason })
    return reply.kind === 'loading' ? spinner : html`<p class="empty" role="status">No details found</p>`
  }
}

for (const [objectName, drawRecord] of Object.entries({ ...partnerCards, ...listCards }))
  customElements.define(
    `${objectName}-details`,
    class extends RecordCard {
      protected override readonly objectName = objectName
      protected override readonly drawRecord = drawRecord
    },
  )

/** The card for each kind of business partner, by its letter. */
const cardOf: Readonly<Record<string, string>> = { C: 'customer', E: 'employee', S: 'supplier', R: 'strg-customer' }

/** The card of a business partner, whatever he is; empty for those who have none. */
class SundryDetailsComponent extends HostComponent {
  protected override render(): unknown {
    const [sunCode, sunType = ''] = CardDataService.getSundryDetails(this.pluginMetadata)
    const objectName = cardOf[sunType.toUpperCase()]
    if (!sunCode || !objectName) return html`<div class="record-card"></div>`
    // The code is set before the element is attached, so its first update already finds the key.
    // Type "e" with code "E7" gives employee-details for E7.
    return Object.assign(document.createElement(`${objectName}-details`), { sunCode })
  }
}
customElements.define('sundry-details', SundryDetailsComponent)
