/*
 * Shows a chosen question as a sentence with an input in each gap, and tells its parent when a gap
 * is entered, when the question is sent and when it is given up. The values live in the invocation
 * that it shares with the parent, which looks up suggestions by them and reads them on sending.
 * Since they are changed inside the same object, whoever writes one must also ask for a new
 * drawing.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { IntentArgument } from '../../../wire/assistant/intents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { openPophelp } from '../../host/lookups/openPophelp.ts'
import { touchClick } from '../../host/touchClick.ts'
import type { Invocation } from './Invocation.ts'
import './VekInvokeInput.ts'

/** A question with gaps, until it is sent or given up. */
@customElement('vek-invocation-layout')
export class VekInvocationLayout extends HostElement {
  @input(undefined, { attribute: false }) invocation!: Invocation
  @input(undefined, { attribute: false }) until!: AbortSignal

  protected override firstUpdated(): void {
    // Who has tapped a question goes on in its first gap; lookups and dates can do without a keyboard.
    if (!matchMedia('(pointer: coarse)').matches) this.querySelector('input')?.focus()
  }

  private readonly onCancel = (): void => this.emit('canceled')

  /**
   * Typed and looked-up values both come through here. The value is stored before the event goes
   * out, because the parent searches by what the invocation holds at that moment.
   */
  private enter(argument: IntentArgument, value: string): void {
    this.invocation.values[argument.ARG_NAME] = value
    this.requestUpdate()
    this.emit('entered', argument)
  }

  private openSuggest(argument: IntentArgument): void {
    const { data_model_name: dataSource, fieldName: column, ARG_DESCR, ARG_NAME } = argument
    openPophelp({
      dataSource,
      filterName: ARG_DESCR || ARG_NAME,
      filterExprInput: this.invocation.values,
      layoutTemplName: 'veklayout',
      wanted: { column },
      filterValue: [this.invocation.values[ARG_NAME] ?? ''],
      // A choice that is empty leaves the gap as it was.
      choose: ([value]) => value && this.enter(argument, value),
      until: this.until,
    })
  }

  protected override render(): TemplateResult {
    // A change of value is stored and then told; mere focus is only told, which is enough for the
    // parent to offer values.
    const drawGap = (argument: IntentArgument): TemplateResult => html`<vek-invoke-input
      .argument=${argument}
      .value=${this.invocation.values[argument.ARG_NAME] ?? ''}
      @valueChange=${({ detail }: CustomEvent<string>) => this.enter(argument, detail)}
      @entered=${() => this.emit('entered', argument)}
      @openSuggest=${() => this.openSuggest(argument)}
    ></vek-invoke-input>`
    const send = (event: Event): void => {
      event.preventDefault()
      // To a date that is none there would be a wrong answer.
      const fault = this.querySelector<HTMLElement>('[aria-invalid="true"]')
      // The user is led to the first faulty gap, and the question stays open.
      if (fault) fault.focus()
      else this.emit('invoked')
    }
    return html`<form @submit=${send}>
      <div class="asking">${this.invocation.parts.map((part) => (typeof part === 'string' ? html`<span>${part}</span>` : drawGap(part)))}</div>
      <footer class="sheet-foot apart">
        <button type="button" class="button invoke-cancel" aria-label="Back" ${touchClick(this.onCancel)}>${icon(arrowLeft)}</button>
        <button class="button primary">Send</button><span></span>
      </footer>
    </form>`
  }
}
