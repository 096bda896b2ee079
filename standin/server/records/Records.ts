import { byName } from '../../../kit/texts/byName.ts'
import { holds, readExpression } from '../../../kit/texts/expression.ts'
import { type BusinessObject, type Form, keyNames } from '../businessObject.ts'
import { chance, seedOf } from './chance.ts'
import type { Days } from './Days.ts'
import { type Maker, makerOf, type Row, type TownMap } from './recipes.ts'

/** The records of an object, in the order of its list. They are invented, the same each time, and only when somebody asks for them. */
export class Records {
  readonly count: number
  readonly keyNames: string[]
  readonly #makers: (readonly [name: string, make: Maker])[][]
  readonly #rows: Row[] = []
  readonly #byKey = new Map<string, Row>()
  /** By which each was invented: its lines are, too. */
  readonly #numbers = new Map<Row, number>()
  /** How many of them are in that map. */
  #entered = 0
  /** Condition -> the keys of those for which it holds. */
  readonly #keysWhere = new Map<string, string[]>()

  constructor(
    readonly object: BusinessObject,
    private readonly days: Days,
    map: TownMap,
    records: (object: string) => Records,
  ) {
    const [header] = object.forms as [Form]
    this.count = Array.isArray(header.rows) ? header.rows.length : header.rows
    this.keyNames = keyNames(header)
    const surroundings = { count: this.count, days, map, records, lines: this.#lines, lineCount: this.#lineCount }
    this.#makers = object.forms.map(({ columns }, index) => {
      const place = `objects/${object.code}.json, form ${index + 1}`
      return columns.map((column) => [column.name, makerOf(column, { ...surroundings, place, columns })] as const)
    })
  }

  at(place: number): Row {
    const known = this.#rows[place]
    if (known) return known
    const { rows, listed = [] } = this.object.forms[0]!
    // Those that are listed stand as they were written; of the others the last one is the newest.
    const given = Array.isArray(rows) ? (rows[place] as string[]) : undefined
    const number = given ? place : this.count - 1 - place
    const row = this.#make(
      1,
      number,
      0,
      byName(Object.fromEntries(given ? listed.map((name, index) => [name, this.days.writeNear(given[index] ?? '')]) : [])),
    )
    this.#rows[place] = row
    this.#numbers.set(row, number)
    return row
  }

  /** The values of the key columns, joined by ":". */
  keyOf = (row: Row): string => this.keyNames.map((name) => row[name]).join(':')

  /** The key of one of them, chosen by a number from 0 to 1. */
  someKey = (part: number): string => this.keyOf(this.at(Math.floor(part * this.count)))

  find(key: string): Row | undefined {
    while (!this.#byKey.has(key) && this.#entered < this.count) {
      const row = this.at(this.#entered++)
      this.#byKey.set(this.keyOf(row), row)
    }
    return this.#byKey.get(key)
  }

  /** The keys of those for which a condition holds, the oldest first. */
  keysWhere(condition: string): string[] {
    const known = this.#keysWhere.get(condition)
    if (known) return known
    const expression = readExpression(condition)
    const rows = Array.from({ length: this.count }, (_, number) => this.at(this.count - 1 - number))
    const keys = rows.filter((row) => holds(expression, row)).map(this.keyOf)
    this.#keysWhere.set(condition, keys)
    return keys
  }

  /** The rows of all forms of one of them. */
  whole = (row: Row): Row[][] => this.object.forms.map((_, index) => (index ? this.#lines(index + 1, this.#numbers.get(row) ?? 0) : [row]))

  #make(form: number, number: number, record = 0, row: Row = byName()): Row {
    const makers = this.#makers[form - 1]!
    for (const [name, make] of makers) row[name] ??= make(row, number, record)
    return row
  }

  #lineCount = (form: number, record: number): number => {
    const [from, to] = this.object.forms[form - 1]!.rows as [number, number]
    return from + Math.floor(chance(seedOf(`${this.object.code} ${form}`), record) * (to - from + 1))
  }

  #lines = (form: number, record: number): Row[] =>
    Array.from({ length: this.#lineCount(form, record) }, (_, number) => this.#make(form, number, record + 1))
}
