/*
 * Shows one of three screens for linking a document, by following route$ of its Association.
 * Another route puts another element in place, so a screen's own state ends with it, and what has
 * to last is kept in the Association.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { restButtons } from '../../../kit/restButtons.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import type { ContentSandbox } from '../library/ContentSandbox.ts'
import '../pageView/ManagerComponent.ts'
import './AssociateTransactionComponent.ts'
import type { Association, AssociationRoute } from './Association.ts'
import './AssociationObjectsComponent.ts'

/** The screens by which a document is linked to records: one at a time. */
@customElement('content-association')
export class AssociationComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  @input(undefined, { attribute: false }) association!: Association
  @state() private route: AssociationRoute = 'assocObjects'

  protected override willUpdate(changed: PropertyValues<this>): void {
    // Followed before the first drawing: route$ tells its present value at once. Another
    // association would bring its own route$.
    if (changed.has('association'))
      this.follow(this.association.route$, (route) => {
        this.route = route
        restButtons(this)
      })
  }

  protected override render(): TemplateResult {
    const { association, route } = this
    // Only says that closing is wanted. The overlay listens to the same subject and asks first
    // about what isn't saved.
    const closePanel = (): void => this.sandbox.onAssocOption.next(false)
    switch (route) {
      case 'assocObjects':
        return html`<association-objects .association=${association} .closePanel=${closePanel}></association-objects>`
      case 'assocTransactions':
        return html`<associate-transaction .association=${association} .closePanel=${closePanel}></associate-transaction>`
      case 'ManagerComponent':
        return html`<page-manager .association=${association} .closePanel=${closePanel}></page-manager>`
    }
  }
}
