/*
 * Turns typing into a list of places: each input restarts a timer, #look asks findPlaces when it
 * runs out or at Enter, and the SuggestionList shows the answer. Choosing a place writes its
 * address into the box before the caller hears of it.
 */
import { html, render } from 'lit'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from './icon.ts'
import { findPlaces, type NamedPlace } from './maps.ts'
import { markWords } from './markWords.ts'
import { readWords } from './plainText.ts'
import { SuggestionList } from './SuggestionList.ts'

interface Texts {
  search: string
  nothing: string
  /** No network, or a service that doesn't answer. */
  failed: string
}

/** Services count requests: the user has paused for as long as this when he is asked for. */
const pause = 250

/** A box in which the user looks for a place by its name, and what has been found. */
export class PlaceSearch {
  readonly element = Object.assign(document.createElement('div'), { className: 'search' })
  readonly #input: HTMLInputElement
  readonly #list: SuggestionList<NamedPlace>
  #timer?: ReturnType<typeof setTimeout>

  constructor(
    private readonly texts: Texts,
    choose: (place: NamedPlace) => void,
    until = new AbortController().signal,
  ) {
    const box = html`<input type="search" enterkeyhint="search" autocomplete="off" placeholder=${texts.search} aria-label=${texts.search}
      role="combobox" aria-expanded="false" @input=${this.#type} @keydown=${this.#onKey} @blur=${() => this.close()}>`
    render(html`${icon(search)}${box}`, this.element)
    this.#input = this.element.querySelector('input')!
    this.#list = new SuggestionList(this.#input, {
      label: texts.search,
      draw: (place) => drawPlace(place, readWords(this.#input.value)),
      choose: (place) => {
        this.#input.value = place.address
        choose(place)
      },
      firstIsMeant: true,
      until,
    })
  }

  /**
   * Stops a waiting search, but not one already sent; #look drops that answer itself once the box
   * has lost the focus.
   */
  close(): void {
    clearTimeout(this.#timer)
    this.#list.close()
  }

  readonly #type = (): void => {
    clearTimeout(this.#timer)
    this.#timer = setTimeout(() => void this.#look(), pause)
  }

  /** Who presses Enter doesn't want to wait. */
  readonly #onKey = ({ key }: KeyboardEvent): void => {
    if (key === 'Enter' && !this.#list.isOpen) void this.#look()
  }

  async #look(): Promise<void> {
    // After Enter the timer may still run and would ask for the same words again.
    clearTimeout(this.#timer)
    const typed = this.#input.value.trim()
    if (!typed) return this.#list.close()
    const places = await findPlaces(typed)
    // Answers can come late or out of order: one for words that have changed since must not
    // replace a newer list.
    if (this.#input.value.trim() !== typed || document.activeElement !== this.#input) return
    // No result at all means failure, an empty one that nothing was found; each has its own
    // message.
    this.#list.show(places ?? [], places ? (places.length ? '' : this.texts.nothing) : this.texts.failed)
  }
}

function drawPlace({ address }: NamedPlace, words: readonly string[]): Node {
  // Splits at the first comma: "Town Hall, High Street 1, Springfield" gives "Town Hall" and "High
  // Street 1, Springfield". Without a comma the second part is empty.
  const [, name, around = ''] = /^([^,]*)(?:,\s*(.*))?$/.exec(address) ?? ['', address]
  const row = document.createDocumentFragment()
  render(html`<span class="mark">${icon(mapPin)}</span><span><strong>${name}</strong><small>${around}</small></span>`, row)
  markWords(row, words)
  return row
}
