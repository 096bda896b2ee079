/*
 * Lists presentations as rows, each with its date, its numbers of brands and documents and a note
 * on whether it still has to be saved. It changes nothing itself: selecting, adding, finishing and
 * aborting go out as events. The record objects are the keys of both maps used here, so a note is
 * found only if waiting holds the very object that is in presentations, not a copy with the same
 * id.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import alert from 'lucide-static/icons/circle-alert.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import presentation from 'lucide-static/icons/presentation.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { PresentationRecord } from '../../../wire/fieldForce/presentations.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { counted } from '../counted.ts'
import { drawScreen } from '../drawScreen.ts'
import { type ListedPresentation, updatedPresData } from './updatedPresData.ts'

/** What waits to be saved, and whether that has failed already; 'unknown' where no answer came. */
export type Waiting = ReadonlyMap<PresentationRecord, 'changed' | 'failed' | 'unknown'>

/**
 * The keys are the states in Waiting, so a row's state picks its icon, colour and words directly.
 * A new state needs an entry here.
 */
const notes = {
  changed: { drawing: pencil, mark: 'unsent', words: 'Changed. Finish saves it.', style: '' },
  failed: { drawing: alert, mark: 'bad', words: 'Not saved yet. Finish sends it again.', style: 'offlineFailedTrans' },
  unknown: { drawing: alert, mark: 'bad', words: 'It may have been saved. Finish sends it again.', style: 'offlineFailedTrans' },
} as const

/** The user's presentations. */
@customElement('presentation-list')
export class PresentationListComponent extends HostElement {
  @input(undefined, { attribute: false }) presentations: readonly PresentationRecord[] = []
  @input(undefined, { attribute: false }) waiting: Waiting = new Map()
  private listed = new Map<PresentationRecord, ListedPresentation>()

  protected override willUpdate(): void {
    // What a row displays is worked out once for each record object and taken over from the former
    // map afterwards. A changed record must come as a new object; changed in place, it would keep
    // its old numbers. Building a new map also lets go of records that are no longer listed.
    this.listed = new Map(this.presentations.map((one) => [one, this.listed.get(one) ?? updatedPresData(one)]))
  }

  protected override render(): TemplateResult {
    const foot = html`<button type="button" class="button upright" @click=${() => this.emit('onAbort')}>${icon(arrowLeft)}<span>Abort</span></button>
      <button type="button" class="button primary" @click=${() => this.emit('onFinish')}>Finish</button>
      <button type="button" class="button upright" @click=${() => this.emit('onAddNew')}>${icon(plus)}<span>Add</span></button>`
    const none = html`<div class="empty">${icon(presentation)}<strong>No presentations yet</strong>Put one together for your next visit.</div>`
    return drawScreen(
      { title: 'Presentations', foot },
      this.presentations.length ? html`<div class="list">${this.presentations.map((one) => this.drawRow(one))}</div>` : none,
    )
  }

  private drawRow(record: PresentationRecord): TemplateResult {
    // willUpdate runs before render and has made an entry for each of the presentations, so this
    // lookup finds one.
    const { displayDate, brandCount, fileCount, pres_title } = this.listed.get(record)!
    const state = this.waiting.get(record)
    // A record that isn't waiting has no state, so it gets the ordinary icon and no note.
    const note = state && notes[state]
    return html`<button type="button" class="row" @click=${() => this.emit('onSelect', record)}>
      <span class="mark ${note ? `${note.mark} solid` : ''}">${icon(note?.drawing ?? presentation)}</span>
      <span>
        <strong>${record.presDescr || 'Without a description'}</strong>${pres_title ? html`<small>${pres_title}</small>` : nothing}
        ${brandCount === undefined ? nothing : html`<small>${counted(brandCount, 'brand')}, ${counted(fileCount ?? 0, 'document')}</small>`}
        ${note ? html`<small class=${note.style}>${note.words}</small>` : nothing}
      </span>
      <span class="amount"><small>${displayDate}</small></span>
    </button>`
  }
}
