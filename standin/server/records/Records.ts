import { byName } from '../../../kit/texts/byName.ts'
import { holds, readExpression } from '../../../kit/texts/expression.ts'
import { type BusinessObject, type Form, keyNames } from '../businessObject.ts'
import { chance, seedOf } from './chance.ts'
import type { Days } from './Days.ts'
import { isReckoned, type Maker, makerOf, type Row, type TownMap } from './recipes.ts'

/** A value that is worked out when it is first read. What a customer owes stands on his invoices, and those take his name from him. */
const addLate = (row: Row, name: string, make: () => string): Row =>
  Object.defineProperty(row, name, {
    configurable: true,
    enumerable: true,
    get() {
      const value = make()
      Object.defineProperty(row, name, { value, writable: true })
      return value
    },
  })

/** The records of an object, in the order of its list. They are invented, the same each time, and only when somebody asks for them. */
export class Records {
  readonly count: number
  readonly keyNames: string[]
  readonly #makers: { name: string; make: Maker; isLate: boolean }[][]
  readonly #rows: Row[] = []
  readonly #byKey = new Map<string, Row>()
  /** By which each was invented: its lines are, too. */
  readonly #numbers = new Map<Row, number>()
  /** How many of them are in that map. */
  #entered = 0
  /** Condition -> the keys of those for which it holds. */
  readonly #keysWhere = new Map<string, string[]>()
  /** Column and condition -> those for which it holds, by what they have in that column. */
  readonly #groups = new Map<string, Map<string, Row[]>>()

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
      return columns.map((column) => ({
        name: column.name,
        make: makerOf(column, { ...surroundings, place, columns }),
        isLate: isReckoned(column),
      }))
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
    const known = this.#keysWhere.get(condition) ?? this.#rowsWhere(condition).map(this.keyOf)
    this.#keysWhere.set(condition, known)
    return known
  }

  /** Those for which a condition holds, or all, by what they have in a column. */
  groups(column: string, condition: string): Map<string, Row[]> {
    const name = `${column} ${condition}`
    const known = this.#groups.get(name)
    if (known) return known
    const groups = new Map<string, Row[]>()
    for (const row of this.#rowsWhere(condition)) groups.set(row[column]!, [...(groups.get(row[column]!) ?? []), row])
    this.#groups.set(name, groups)
    return groups
  }

  /** The oldest first. */
  #rowsWhere(condition: string): Row[] {
    const rows = Array.from({ length: this.count }, (_, number) => this.at(this.count - 1 - number))
    const expression = condition && readExpression(condition)
    return expression ? rows.filter((row) => holds(expression, row)) : rows
  }

  /** The rows of all forms of one of them. */
  whole = (row: Row): Row[][] => this.object.forms.map((_, index) => (index ? this.#lines(index + 1, this.#numbers.get(row) ?? 0) : [row]))

  #make(form: number, number: number, record = 0, row: Row = byName()): Row {
    for (const { name, make, isLate } of this.#makers[form - 1]!) {
      if (row[name] !== undefined) continue
      if (isLate) addLate(row, name, () => make(row, number, record))
      else row[name] = make(row, number, record)
    }
    return row
  }

  #lineCount = (form: number, record: number): number => {
    const [from, to] = this.object.forms[form - 1]!.rows as [number, number]
    return from + Math.floor(chance(seedOf(`${this.object.code} ${form}`), record) * (to - from + 1))
  }

  #lines = (form: number, record: number): Row[] =>
    Array.from({ length: this.#lineCount(form, record) }, (_, number) => this.#make(form, number, record + 1))
}
