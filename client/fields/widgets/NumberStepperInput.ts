import { html, render } from 'lit'
import minus from 'lucide-static/icons/minus.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { text } from '../texts.ts'
import { readTypedNumber } from '../values/numberText.ts'

/** A whole number that is counted up and down, or typed. */
export class NumberStepperInput {
  readonly element = document.createElement('div')
  readonly #input = document.createElement('input')
  readonly #error = Object.assign(document.createElement('p'), { role: 'alert' })

  /** `step` is how many come in one package. */
  constructor(
    initial: number,
    label: string,
    /** By which scripts of the page find the input. */
    id: string,
    /** Called with whatever was typed, also where that is no whole number. */
    private readonly changed: (value: string) => void,
    private readonly step = 1,
  ) {
    Object.assign(this.#input, { className: 'numberInput', inputMode: 'numeric', ariaLabel: label, id })
    this.#input.setAttribute('fieldid', id)
    this.#input.addEventListener('change', ({ isTrusted }) => {
      const value = this.#input.value.trim() || '0'
      // What a script of the page has set is no number of this phone's language.
      this.changed(isTrusted ? readTypedNumber(value) : value)
    })
    this.#input.addEventListener('keydown', (event) => {
      const by = { ArrowUp: this.step, ArrowDown: -this.step }[event.key]
      if (!by) return
      event.preventDefault()
      this.#count(by)
    })
    this.value = initial
    this.element.className = 'stepper'
    render(
      html`<button class="button" aria-label=${text.less} @click=${() => this.#count(-this.step)}>${icon(minus)}</button>
        ${this.#input}
        <button class="button" aria-label=${text.more} @click=${() => this.#count(this.step)}>${icon(plus)}</button>
        ${this.#error}`,
      this.element,
    )
  }

  get value(): number {
    return Number.parseInt(readTypedNumber(this.#input.value), 10) || 0
  }
  set value(value: number) {
    this.#input.value = String(value)
  }

  /** What is wrong with the number, in words for the user; empty when nothing is. */
  set error(error: string) {
    this.#error.textContent = error
    this.#input.ariaInvalid = String(error !== '')
  }

  #count(by: number): void {
    const value = Math.max(this.value + by, 0)
    if (value === this.value) return
    this.value = value
    this.changed(String(value))
  }
}
