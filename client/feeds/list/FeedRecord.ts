import { isSameName } from '../../../kit/texts/isSameName.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { plainText } from '../../../kit/texts/plainText.ts'
import { readXml } from '../../../kit/texts/xml.ts'
import type { FeedRow } from './Feed.ts'
import { createRowFormDataMap } from './rowData.ts'
import { fieldText, searchText } from './searchText.ts'

/** Rows without an id are left out of a list. */
export const hasId = (xml: string): boolean => /^<[^>]*\sdomID\s*=/.test(xml)

/** The values of the key fields, each followed by ":". Where their names are known no row is read for it: with thousands that takes seconds. */
export const writeKey = (names: string, { value }: Pick<FeedRow, 'value'>): string =>
  readList(names, ':')
    .map((name) => `${value(name)}:`)
    .join('')

/** A row of the feed's file. It is read when somebody asks for what is in it. */
export class FeedRecord implements FeedRow {
  #element?: Element
  #data?: Record<string, string>
  #searchText?: string
  #shownWords?: string

  constructor(
    private text: string,
    private readonly form: string,
    private readonly index: number,
    /** The names of the key fields, for files whose rows don't tell them. */
    private readonly knownKeys: string,
  ) {}

  /** The row as the style sheet reads it. */
  get xml(): string {
    return this.#element?.outerHTML ?? this.text
  }

  get data(): Readonly<Record<string, string>> {
    this.#data ??= createRowFormDataMap(this.form, this.element, this.index)
    return this.#data
  }

  get keyNames(): string {
    return this.data.pkNames || this.knownKeys
  }

  get key(): string {
    return writeKey(this.keyNames, this)
  }

  /** As the server has them. */
  get fields(): readonly Element[] {
    return [...this.element.children].filter(({ nodeName }) => !isSameName(nodeName, 'attribute'))
  }

  /** All that it says but its place: it tells the lines of an order apart where they share its key. */
  get words(): string {
    return this.fields.map(({ textContent }) => textContent).join('\n')
  }

  /** Made from the row's text: to read thousands of rows as XML takes seconds. What the row shows comes to it. */
  get searchText(): string {
    this.#searchText ??= `${searchText(this.xml)}\n${plainText(this.#shownWords ?? '')}`
    return this.#searchText
  }

  /** What is read on screen: "Draft" and "5,656.95" for "D" and "5656.95". Undefined until somebody has drawn it. */
  get shownWords(): string | undefined {
    return this.#shownWords
  }
  set shownWords(words: string | undefined) {
    this.#shownWords = words
    this.#searchText = undefined
  }

  /** One field, without reading the row where nobody has read it yet. */
  value = (field: string): string => (this.#element ? (this.data[field] ?? '') : fieldText(this.text, field))

  /** Values that an action has changed. */
  take(values: Record<string, string>): void {
    for (const [name, value] of Object.entries(values)) {
      const known = [...this.element.children].find(({ nodeName }) => isSameName(nodeName, name))
      const field = known ?? this.element.appendChild(this.element.ownerDocument.createElement(name))
      field.textContent = value
    }
    this.#data = this.#searchText = this.#shownWords = undefined
  }

  /** Takes over what the server says of the record now. */
  renew({ xml }: FeedRecord): this {
    this.text = xml
    this.#element = this.#data = this.#searchText = this.#shownWords = undefined
    return this
  }

  private get element(): Element {
    this.#element ??= readXml(this.text) ?? document.implementation.createDocument(null, `Detail${this.form}`).documentElement
    return this.#element
  }
}
