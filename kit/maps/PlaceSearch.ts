import { html, render } from 'lit'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../icon.ts'
import { SuggestionList } from '../inputs/SuggestionList.ts'
import { markWords } from '../texts/markWords.ts'
import { readWords } from '../texts/plainText.ts'
import { findPlaces, type NamedPlace } from './maps.ts'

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
  readonly input: HTMLInputElement
  readonly #list: SuggestionList<NamedPlace>
  #timer?: ReturnType<typeof setTimeout>
  #isTyping = false
  /** The text that was looked for last. */
  #found = ''
  /** What was typed and is no place yet. */
  #undecided = ''

  /** `given`: a box that the page has already, in place of one of our own. */
  constructor(
    private readonly texts: Texts,
    private readonly choose: (place: NamedPlace) => void,
    until = new AbortController().signal,
    given?: HTMLInputElement,
  ) {
    if (!given)
      render(
        html`${icon(search)}<input type="search" enterkeyhint="search" placeholder=${texts.search} aria-label=${texts.search}>`,
        this.element,
      )
    this.input = given ?? this.element.querySelector('input')!
    this.input.autocomplete = 'off'
    Object.assign(this.input, { role: 'combobox', ariaExpanded: 'false' })
    this.input.addEventListener('input', this.#type, { signal: until })
    this.input.addEventListener('keydown', this.#onKey, { signal: until })
    this.input.addEventListener('blur', () => this.close(), { signal: until })
    this.#list = new SuggestionList(this.input, {
      label: texts.search,
      draw: (place) => drawPlace(place, readWords(this.input.value)),
      choose: (place) => this.#take(place),
      firstIsMeant: true,
      until,
    })
  }

  /** The name of a place that was found otherwise. What the user is typing stays. */
  show(address: string): void {
    if (this.#isTyping) return
    this.input.value = address
    this.#undecided = ''
  }

  /** Who is done with a text that is no place yet is shown once what it could mean. True while he chooses. */
  ask(): boolean {
    const isOpen = this.#undecided !== '' && this.#undecided === this.input.value.trim()
    this.#undecided = ''
    if (!isOpen) return false
    this.input.focus()
    void this.#look()
    return true
  }

  /** The user does something else now. */
  close(): void {
    this.#isTyping = false
    clearTimeout(this.#timer)
    this.#list.close()
  }

  readonly #type = (): void => {
    this.#isTyping = true
    this.#undecided = this.input.value.trim()
    clearTimeout(this.#timer)
    this.#timer = setTimeout(() => void this.#look(), pause)
  }

  /** Who presses Enter before anything is offered means the first. */
  readonly #onKey = (event: KeyboardEvent): void => {
    if (event.key !== 'Enter' || !this.#isTyping || (this.#list.isOpen && this.#found === this.input.value.trim())) return
    // What is offered still fits an earlier text.
    event.stopImmediatePropagation()
    this.#list.close()
    void this.#look(true)
  }

  #take(place: NamedPlace): void {
    this.close()
    this.#undecided = ''
    this.input.value = place.address
    this.choose(place)
  }

  async #look(takesFirst = false): Promise<void> {
    clearTimeout(this.#timer)
    const typed = this.input.value.trim()
    if (!typed) return this.#list.close()
    const places = await findPlaces(typed)
    if (this.input.value.trim() !== typed || document.activeElement !== this.input) return
    this.#found = typed
    if (takesFirst && places?.[0]) this.#take(places[0])
    else this.#list.show(places ?? [], places ? (places.length ? '' : this.texts.nothing) : this.texts.failed)
  }
}

function drawPlace({ address }: NamedPlace, words: readonly string[]): Node {
  const [, name, around = ''] = /^([^,]*)(?:,\s*(.*))?$/.exec(address) ?? ['', address]
  const row = document.createDocumentFragment()
  render(html`<span class="mark">${icon(mapPin)}</span><span><strong>${name}</strong><small>${around}</small></span>`, row)
  markWords(row, words)
  return row
}
