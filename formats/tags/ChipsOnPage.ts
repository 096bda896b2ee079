import { onPage } from '../../kit/window.ts'

/** A field with several values whose markup a page has placed itself; its hidden element holds the value. */
export class ChipsOnPage {
  readonly #chip: Element | null
  readonly holder: Element
  readonly hidden: Element
  /** The whole name of the field. */
  readonly title: string

  /** `part`: what has changed, or was touched. */
  constructor(part: Element) {
    this.#chip = part.closest('.outerDiv')
    this.holder = (this.#chip ?? part).parentElement!
    this.hidden = this.holder.querySelector('[type="hidden"]')!
    this.title = this.hidden.id.replace(/\.hidden$/, '')
  }

  get value(): string {
    return this.hidden.getAttribute('value') ?? ''
  }

  get position(): number {
    return Number(this.#chip?.getAttribute('position'))
  }

  get input(): HTMLInputElement | null {
    return document.getElementById(`${this.title}.input`) as HTMLInputElement | null
  }

  tell(value: string): void {
    if (value === this.value) return
    this.hidden.setAttribute('value', value)
    onPage<(title: string, value: string) => void>('setFldData')?.(this.title, value)
  }

  /** What is wrong with what was typed there; empty when nothing is. */
  say(fault: string): void {
    const place = this.#chip ?? this.holder
    place.querySelector(':scope > .fieldError')?.remove()
    if (!fault) return
    const message = Object.assign(document.createElement('p'), { className: 'fieldError', textContent: fault })
    message.setAttribute('role', 'alert')
    place.append(message)
  }

  /** The chips behind it move up: their ids tell where they stand. */
  removeChip(): void {
    this.#chip?.remove()
    for (const [position, chip] of this.holder.querySelectorAll('.outerDiv').entries())
      for (const part of [chip, ...chip.querySelectorAll('[id]')]) {
        part.id = part.id.replace(/\d+$/, String(position))
        if (part.hasAttribute('position')) part.setAttribute('position', String(position))
      }
    this.input?.focus()
  }
}
