import { html, render } from 'lit'

interface DigitRowSettings {
  /** Read aloud, with the place of each digit. */
  label: string
  length: number
  /** A digit that is in place can't be read by others. */
  masked?: boolean
  /** All digits are there. Whoever changes them one by one is heard again with the last. */
  onFull?: (digits: string) => void
}

/** A row of boxes for one digit each: a PIN, or a code that was sent. */
export class DigitRow {
  readonly element = document.createElement('div')
  private readonly boxes: HTMLInputElement[]
  private before = ''

  constructor(private readonly settings: DigitRowSettings) {
    const { label, length, masked } = settings
    this.element.className = 'digits'
    this.element.role = 'group'
    this.element.ariaLabel = label
    const box = (index: number) => html`<input
      type=${masked ? 'password' : 'text'}
      inputmode="numeric"
      autocomplete="one-time-code"
      aria-label="${label} ${index + 1}/${length}"
      @focus=${({ target }: Event) => (target as HTMLInputElement).select()}
      @beforeinput=${this.noteBefore}
      @input=${(event: InputEvent) => this.take(index, event)}
      @keydown=${(event: KeyboardEvent) => this.onKey(index, event)}
    />`
    render(
      Array.from({ length }, (_, index) => box(index)),
      this.element,
    )
    this.boxes = [...this.element.querySelectorAll('input')]
  }

  get value(): string {
    return this.boxes.map((box) => box.value).join('')
  }

  /** Empties the row with an empty text. */
  set value(digits: string) {
    for (const [index, box] of this.boxes.entries()) box.value = digits[index] ?? ''
  }

  set disabled(disabled: boolean) {
    for (const box of this.boxes) box.disabled = disabled
  }

  /** The first box that is still empty. */
  focus(): void {
    const next = this.boxes.find((box) => !box.value) ?? this.boxes.at(-1)
    next?.focus()
  }

  private readonly noteBefore = (): void => {
    this.before = this.value
  }

  /** One digit replaces what stood in its box; several come from the clipboard or the phone's message and fill the row from here. */
  private take(index: number, { data }: InputEvent): void {
    const box = this.boxes[index]
    const all = box?.value.replace(/\D/g, '') ?? ''
    const digits = data?.length === 1 && /\d/.test(data) ? data : all
    if (box) box.value = ''
    for (const [offset, digit] of [...digits].entries()) {
      const next = this.boxes[index + offset]
      if (next) next.value = digit
    }
    if (!digits) return
    const next = this.boxes[index + digits.length]
    if (next) next.focus()
    else this.focus()
    const { length } = this.boxes
    if (this.value.length === length && (!next || this.before.length < length)) this.settings.onFull?.(this.value)
  }

  private onKey(index: number, event: KeyboardEvent): void {
    const step = { ArrowLeft: -1, ArrowRight: 1, Backspace: this.boxes[index]?.value ? 0 : -1 }[event.key]
    const next = step && this.boxes[index + step]
    if (!next) return
    event.preventDefault()
    if (event.key === 'Backspace') next.value = ''
    next.focus()
  }
}
