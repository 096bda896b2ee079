import { LongList } from '../../../kit/rows/LongList.ts'

export interface Chip {
  words: string
  choose(): void
}

/** What can be tapped instead of typed. There may be hundreds: those are drawn that the user comes near to. */
export class Offers {
  readonly element = Object.assign(document.createElement('div'), { className: 'offers vek-intent-list' })
  readonly #heading = document.createElement('p')
  readonly #list: LongList<Chip>

  constructor(until: AbortSignal) {
    const body = document.createElement('div')
    this.element.append(this.#heading, body)
    this.#list = new LongList(this.element, body, drawChip, until, 20)
    this.show([])
  }

  show(chips: readonly Chip[], heading = ''): void {
    // Each key asks for it, and a list measures its place.
    if (!chips.length && this.element.hidden) return
    this.element.hidden = !chips.length
    this.#heading.textContent = heading
    this.#heading.hidden = !heading
    this.#list.show(chips)
  }
}

function drawChip({ words, choose }: Chip): HTMLElement {
  const chip = Object.assign(document.createElement('button'), { type: 'button', className: 'chip', textContent: words })
  chip.addEventListener('click', choose)
  return chip
}
