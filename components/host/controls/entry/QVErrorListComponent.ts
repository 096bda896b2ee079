import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import alert from 'lucide-static/icons/circle-alert.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { HostElement, input } from '../../HostElement.ts'
import type { QVInputComponent } from './QVInputComponent.ts'

/** What is wrong with an entry, in words. */
@customElement('qv-error-list')
export class QVErrorListComponent extends HostElement {
  /** Whose messages it shows. */
  @input(undefined, { attribute: false }) control?: QVInputComponent
  readonly #follow = { hostUpdated: () => this.requestUpdate() }

  listOfErrors(): string[] {
    const { isFaulty, model } = this.control ?? {}
    const errors = isFaulty ? Object.values(model!.errors!) : []
    // A text area has its message as it is, the others have it in an entry of their kind.
    const messages = errors.map((error) => (error instanceof Object ? Reflect.get(error, 'message') : error))
    return messages.filter((message) => typeof message === 'string' && message !== '')
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('control')) return
    changed.get('control')?.removeController(this.#follow)
    this.control?.addController(this.#follow)
  }

  protected override render(): TemplateResult {
    return html`<span>${this.listOfErrors().map((message) => html`<p role="alert">${icon(alert)}${message}</p>`)}</span>`
  }
}
