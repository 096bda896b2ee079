/*
 * Lists the objects to whose records a document can be linked, and hands the chosen one to the
 * Association, whose enter() changes the route. One state holds the waiting, the failure or the
 * list, and drawObjects() picks by it what stands in the frame. Coming back from an object creates
 * this element anew, so the list and its numbers are asked for again.
 */
import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import link from 'lucide-static/icons/link.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { type AssociationObject, associationObjects } from '../../../wire/fieldForce/associations.ts'
import { askServer } from '../../host/askServer.ts'
import { drawFailure, spinner } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { nameOf } from '../library/groupContents.ts'
import type { Association } from './Association.ts'
import { AssociationFeedComponent } from './AssociationFeedComponent.ts'
import { AssociationHeaderComponent } from './AssociationHeaderComponent.ts'

/**
 * The "failed" form has to fit what askServer answers, as load() keeps such an answer unchanged.
 */
type State = { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'objects'; objList: readonly AssociationObject[] }

/** The objects to whose records the document can be linked. */
@customElement('association-objects')
export class AssociationObjectsComponent extends HostElement {
  @input(undefined, { attribute: false }) association!: Association
  @input(undefined, { attribute: false }) closePanel!: () => void
  @state() private state: State = { kind: 'loading' }

  protected override firstUpdated(): void {
    void this.load()
  }

  private readonly load = async (): Promise<void> => {
    const { content, until } = this.association
    // Only a retry needs this: the first time it is loading already.
    if (this.state.kind === 'failed') this.state = { kind: 'loading' }
    const answer = await askServer(associationObjects, { docId: content.docId }, until)
    this.state = answer.kind === 'reply' ? { kind: 'objects', objList: answer.reply } : answer
  }

  protected override render(): TemplateResult {
    const { association, closePanel } = this
    // Without back and confirm the frame has its Close button on the left and no footer.
    return AssociationHeaderComponent({
      title: 'Associate',
      about: 'Document',
      subtitle: nameOf(association.content),
      closePanel,
      content: this.drawObjects(),
    })
  }

  private drawObjects(): unknown {
    const { state: now, association } = this
    if (now.kind === 'loading') return spinner
    if (now.kind === 'failed') return drawFailure(now.message, this.load)
    if (!now.objList.length) return html`<p class="empty">There is nothing to which documents can be linked.</p>`
    // A ref_ser_count of 0 is drawn as nothing, as 0 || '' gives the empty string.
    const draw = (object: AssociationObject): TemplateResult =>
      AssociationFeedComponent({
        icon: icon(link),
        title: html`<strong>${object.title}</strong>`,
        details: html`<span class="amount"><strong>${object.ref_ser_count || ''}</strong></span>${icon(chevronRight)}`,
        // enter() also empties the links of the object before, so they can't be sent for this one.
        open: () => association.enter(object),
      })
    return html`<div class="list">${now.objList.map(draw)}</div>`
  }
}
