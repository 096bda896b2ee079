import { readXml } from '../../../kit/xml.ts'
import type { FeedRow } from './Feed.ts'
import { createRowFormDataMap } from './rowData.ts'
import { searchText } from './searchText.ts'

/** Whether the row can be told from others: those without an id are left out. */
export const hasId = (xml: string): boolean => /^<[^>]*\sdomID\s*=/.test(xml)

/** A row of the feed's file. It is read when somebody asks for what is in it. */
export class FeedRecord implements FeedRow {
  #element?: Element
  #data?: Record<string, string>
  #searchText?: string

  constructor(
    private text: string,
    private readonly form: string,
    private readonly index: number,
    /** For files that don't say which fields are the key. */
    private readonly knownKeys: string,
  ) {}

  /** For the style sheet that draws it. */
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
    return this.keyNames
      .split(':')
      .filter(Boolean)
      .map((name) => `${this.data[name] ?? ''}:`)
      .join('')
  }

  /** Without reading the row. */
  get searchText(): string {
    this.#searchText ??= searchText(this.xml)
    return this.#searchText
  }

  /** Values that an action has changed. */
  take(values: Record<string, string>): void {
    for (const [name, value] of Object.entries(values)) {
      const known = [...this.element.children].find(({ nodeName }) => nodeName === name)
      const field = known ?? this.element.appendChild(this.element.ownerDocument.createElement(name))
      field.textContent = value
    }
    this.#data = this.#searchText = undefined
  }

  /** What the server says of the record now. */
  renew({ xml }: FeedRecord): void {
    this.text = xml
    this.#element = this.#data = this.#searchText = undefined
  }

  private get element(): Element {
    this.#element ??= readXml(this.text) ?? document.implementation.createDocument(null, `Detail${this.form}`).documentElement
    return this.#element
  }
}
