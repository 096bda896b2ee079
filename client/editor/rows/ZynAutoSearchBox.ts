import { render } from 'lit'
import { showWords } from '../../../kit/texts/markWords.ts'
import { plainText, readWords } from '../../../kit/texts/plainText.ts'
import { type AutoSearch, matchKinds } from '../../../wire/details/autoSearch.ts'
import { SearchField } from '../../core/frame/lists/SearchField.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { FeedsManager } from './FeedsManager.ts'

interface Searched {
  rows: FeedsManager
  /** Where the rows are drawn. */
  list: HTMLElement
  /** What a row says. */
  wordsOf(row: RecordRow): string
  /** A number that is another one after every change in the rows. */
  version(): number
  /** The one field that is looked through, where the form names it. */
  field?: AutoSearch
  /** What was looked for when the rows were last seen. */
  typed: string
  remember(typed: string): void
  id?: string
  label?: string
  /** What else narrows the rows. */
  beside(): Content
  until: AbortSignal
}

/** A search among the rows of a form, drawn or not, that follows every key. */
export class ZynAutoSearchBox {
  readonly element = Object.assign(document.createElement('div'), { className: 'links' })
  #typed: string
  /** What rows say, until something in the form changes. */
  #read = { version: 0, texts: new Map<RecordRow, string>() }

  constructor(private readonly searched: Searched) {
    const { list, until, typed } = searched
    this.#typed = typed
    // Rows are drawn when the user comes near to them, and anew when something in them changes.
    const follow = new MutationObserver(() => this.#mark())
    follow.observe(list, { childList: true, subtree: true, characterData: true })
    until.addEventListener('abort', () => {
      follow.disconnect()
      this.#typed = ''
      this.#mark()
    })
    this.filterEntries()
    this.element.querySelector('input')!.value = typed
  }

  /** Draws the box anew, with the number of rows that are found now. */
  draw(): void {
    const { rows, id = 'newsearchboxinput', label, beside } = this.searched
    const search = (typed: string): void => {
      this.#typed = typed
      this.filterEntries()
    }
    const end = (box: HTMLInputElement): void => {
      search('')
      box.focus()
    }
    render(
      SearchField({
        id,
        panelId: 'optionsPanel_searchWidg',
        label,
        find: search,
        beside: beside(),
        ...(this.#typed.trim() && { found: String(rows.shown.length), end }),
      }),
      this.element,
    )
  }

  filterEntries(): void {
    const { rows, field, remember } = this.searched
    remember(this.#typed)
    const words = this.#words
    if (field) rows.search(field, this.#typed.trim())
    else rows.narrow('search', words.length ? (row) => words.every((word) => this.#textOf(row).includes(word)) : undefined)
    this.draw()
    this.#mark()
  }

  get #words(): string[] {
    const { field } = this.searched
    return field && field.match !== matchKinds.contains ? [plainText(this.#typed.trim())].filter(Boolean) : readWords(this.#typed)
  }

  #mark = (): void => showWords(this.searched.list, this.#words)

  #textOf(row: RecordRow): string {
    const version = this.searched.version()
    if (this.#read.version !== version) this.#read = { version, texts: new Map() }
    const { texts } = this.#read
    const known = texts.get(row) ?? plainText(this.searched.wordsOf(row))
    texts.set(row, known)
    return known
  }
}
