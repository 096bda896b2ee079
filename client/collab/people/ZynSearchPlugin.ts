import { html, render } from 'lit'
import search from 'lucide-static/icons/search.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { SuggestionList } from '../../../kit/inputs/SuggestionList.ts'
import { markWords } from '../../../kit/texts/markWords.ts'
import { hasWords, plainText, readWords } from '../../../kit/texts/plainText.ts'
import { type Entity, type EntityKind, findEntities } from '../../../wire/social/people.ts'
import { text as frame } from '../../core/texts.ts'
import type { Edition } from '../documents/Edition.ts'
import { text } from '../texts.ts'
import { drawEntity } from './drawEntity.ts'

interface Wanted {
  /** What the empty box says: "Add User or Group to Share...". */
  title: string
  kinds: readonly EntityKind[]
  /** Where it is asked from: "MySpace", or nothing. */
  menu?: string
  /** It stands in the bar below the header, not in the page. */
  isInBar?: boolean
  /** How many are suggested at once. */
  most?: number
  server: string
  choose(entity: Entity): void
  until: AbortSignal
}

/** A box in which people, groups and circles are found by their names. All of them are fetched once, when it is made. */
export class ZynSearchPlugin {
  readonly element = Object.assign(document.createElement('div'), { className: 'filterPlgnSmpPnl' })
  readonly #input: HTMLInputElement
  readonly #end: HTMLButtonElement
  /** First letter -> those whose names begin with it; nothing where no answer came. */
  #found: Promise<ReadonlyMap<string, Entity[]> | undefined>
  readonly #load: () => Promise<ReadonlyMap<string, Entity[]> | undefined>
  readonly #list: SuggestionList<Entity>
  readonly #most: number

  constructor(edition: Edition, { title, kinds, menu = '', isInBar, most = 20, server, choose, until }: Wanted) {
    this.#most = most
    const look = (): void => {
      this.#end.hidden = this.#input.value === ''
      void this.#suggest()
    }
    const end = (): void => {
      this.clear()
      this.#input.focus()
    }
    render(
      html`<div class="search ${isInBar ? '' : 'onPaper'}">${icon(search)}<input class="searchSuggBxPlugin" type="text" inputmode="search" autocomplete="off"
        role="combobox" aria-expanded="false" aria-autocomplete="list" placeholder=${title} aria-label=${title} @input=${look}><button
        type="button" class="button" aria-label=${frame.endSearch} hidden @click=${end}>${icon(x)}</button></div>`,
      this.element,
    )
    this.#end = this.element.querySelector('button')!
    this.#input = this.element.querySelector('input')!
    this.#list = new SuggestionList(this.#input, {
      label: title,
      draw: (entity) => this.#drawRow(edition, entity),
      choose: (entity) => {
        this.clear()
        choose(entity)
      },
      firstIsMeant: true,
      until,
    })
    this.#load = () => load(edition, { kinds, menu, server, until })
    this.#found = this.#load()
    this.#input.addEventListener('blur', () => this.#list.close(), { signal: until })
  }

  clear(): void {
    this.#input.value = ''
    this.#end.hidden = true
    this.#list.close()
  }

  async #suggest(): Promise<void> {
    const typed = this.#input.value.trim()
    if (!(await this.#found)) this.#found = this.#load()
    const found = await this.#found
    if (this.#input.value.trim() !== typed) return
    if (!typed) return this.#list.close()
    if (!found) return this.#list.show([], text.nobodyFetched)
    const words = readWords(typed)
    const rows = (found.get(plainText(typed).slice(0, 1)) ?? []).filter(({ name }) => hasWords(name, words))
    this.#list.show(rows.slice(0, this.#most), rows.length ? '' : text.noNameBegins)
  }

  #drawRow(edition: Edition, entity: Entity): Node {
    const row = document.createDocumentFragment()
    const [mark, words] = drawEntity(edition, entity)
    markWords(words!.firstElementChild!, readWords(this.#input.value))
    row.append(mark!, words!)
    return row
  }
}

async function load(edition: Edition, { kinds, menu = '', server, until }: Pick<Wanted, 'kinds' | 'menu' | 'server' | 'until'>) {
  const answer = await edition.ask(findEntities, { kinds, menu }, { server, busy: false, signal: until })
  if (answer.kind !== 'reply') return undefined
  const byLetter = new Map<string, Entity[]>()
  // Some servers tell of all kinds, whichever were asked for.
  for (const entity of answer.reply.filter(({ kind }) => kinds.includes(kind))) {
    const letter = plainText(entity.name).slice(0, 1)
    byLetter.set(letter, [...(byLetter.get(letter) ?? []), entity])
  }
  return byLetter
}
