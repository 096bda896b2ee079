import type { Records } from './Records.ts'
import type { Row } from './recipes.ts'

/** The records of an object as one browser sees them: the company's, with what it has entered, changed and deleted itself. */
export class VisitorRecords {
  /** In the order of the list: the place of one that the company has, or the key of one that was entered here. */
  readonly #list: (number | string)[]
  /** What was entered, changed or deleted here, by its key: the rows of all forms, or nothing any more. */
  readonly #own = new Map<string, Row[][] | undefined>()

  /** How many were ever entered: the next one is made of a number that none has had. */
  entered: number

  constructor(readonly company: Records) {
    this.entered = company.count
    this.#list = Array.from({ length: company.count }, (_, place) => place)
  }

  get count(): number {
    return this.#list.length
  }

  someKey = (part: number): string => this.company.someKey(part)

  keysWhere = (condition: string): string[] => this.company.keysWhere(condition)

  groups = (column: string, condition: string): Map<string, Row[]> => this.company.groups(column, condition)

  at(place: number): Row {
    const one = this.#list[place]!
    if (typeof one === 'string') return this.find(one)!
    const row = this.company.at(one)
    return this.#own.get(this.company.keyOf(row))?.[0]?.[0] ?? row
  }

  /** Those from one place of the list up to another, or all. */
  rows = (from = 0, end = this.count): Row[] => this.#list.slice(from, end).map((_, index) => this.at(from + index))

  find(key: string): Row | undefined {
    return this.#own.has(key) ? this.#own.get(key)?.[0]?.[0] : this.company.find(key)
  }

  /** The rows of all forms of a record; the first one has a single row. */
  whole(key: string): Row[][] | undefined {
    if (this.#own.has(key)) return this.#own.get(key)
    const row = this.company.find(key)
    return row && this.company.whole(row)
  }

  change(record: Row[][]): void {
    this.#own.set(this.#keyOf(record), record)
  }

  /** A new record is the first of the list. */
  enter(record: Row[][]): void {
    this.entered++
    this.#list.unshift(this.#keyOf(record))
    this.change(record)
  }

  delete(key: string): void {
    const place = this.#list.findIndex((_, index) => this.company.keyOf(this.at(index)) === key)
    if (place >= 0) this.#list.splice(place, 1)
    this.#own.set(key, undefined)
  }

  #keyOf = (record: Row[][]): string => this.company.keyOf(record[0]![0]!)
}
