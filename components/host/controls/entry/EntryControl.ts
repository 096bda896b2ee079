/*
 * Draws a native text entry from the settings inherited from `QVInputComponent`, passing each
 * input to `enter` and the loss of focus to `leave`. Subclasses vary it through `tag`, `type`,
 * `keyboard` and their validator. The design decides whether the name stands in the corner or as a
 * label before or behind the box.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import { literal, html as withTag } from 'lit/static-html.js'
import { input } from '../../HostElement.ts'
import { QVInputComponent } from './QVInputComponent.ts'

/** One line to enter, or several. */
export abstract class EntryControl extends QVInputComponent {
  @input(undefined, { attribute: false }) expression?: RegExp
  @input() invalidMessage?: string
  @input('validation', { type: Boolean }) validation = false

  /**
   * Has to be a `literal`: Lit's static templates don't accept a plain string as the name of a
   * tag.
   */
  protected readonly tag = literal`input`
  /** Of the drawn input, where the page names none. */
  protected readonly type: string = 'text'
  /** The phone's keyboard. */
  protected readonly keyboard: string = 'text'

  protected readonly designs = { UX3: () => this.drawField(), UX2: () => this.drawPlain(), UX1: () => this.drawPlain() }

  /** Its name stands in the corner, whatever the page calls it by. */
  protected drawField(): TemplateResult {
    const name = this.qvLabel || this.qvPlaceholder
    // Without a label the placeholder is already used as the name, so the box gets an empty one
    // and the words don't appear twice.
    return html`${this.drawBox(this.qvLabel && this.qvPlaceholder)}<label for=${this.boxId}>${name}</label>`
  }

  protected drawPlain(): TemplateResult {
    const label = this.qvLabel ? html`<label for=${this.boxId}>${this.qvLabel}</label>` : null
    const isBehind = ['after', 'bottom'].includes(this.qvLabelPostion)
    return html`${isBehind ? null : label}${this.drawBox(this.qvPlaceholder)}${isBehind ? label : null}`
  }

  private drawBox(placeholder: string): TemplateResult {
    // For screen readers the page's `ariaLabel` comes first; the placeholder serves where there is
    // no label either. `nothing` leaves an attribute out altogether.
    return withTag`<${this.tag}
      id=${this.boxId}
      type=${this.qvType || this.type}
      inputmode=${this.keyboard}
      .value=${live(this.qvValue ?? '')}
      placeholder=${placeholder || nothing}
      maxlength=${this.qvMaxlength ?? nothing}
      minlength=${this.qvMinlength ?? nothing}
      autocomplete=${this.qvAutocomplete || nothing}
      aria-label=${this.ariaLabel ?? (this.qvLabel ? nothing : this.qvPlaceholder || nothing)}
      aria-invalid=${this.isFaulty}
      ?required=${this.qvRequired}
      ?disabled=${this.qvDisabled}
      ?readonly=${this.qvReadOnly}
      ?autofocus=${this.qvAutofocus}
      @input=${({ target }: Event) => this.enter((target as HTMLInputElement).value)}
      @blur=${() => this.leave()}
    ></${this.tag}>`
  }
}
