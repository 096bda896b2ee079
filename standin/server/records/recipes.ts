import type { Column } from '../businessObject.ts'
import { CompanyMistake } from '../checkEntry.ts'
import { chance, seedOf } from './chance.ts'
import type { Days } from './Days.ts'
import type { Records } from './Records.ts'

/** How the values of a column are made; companies/README.md says what each means. */
export type Recipe =
  | string
  | string[]
  | { json: unknown[] }
  | { from: number; to: number; step?: number }
  | { since: string; until: string }
  | { after: string; days: [from: number, to: number] }
  | { times: [string, string]; per?: number }
  | { sum: string; form: number; less?: string }
  | { count: number }
  | { each: string }
  | { of: string; by: string; where?: string; sum?: string }
  | { newest: number; value: Recipe; others: Recipe }
  | { positionIn: string }
  | { routeFrom: string }

/** A row's values by their columns. */
export type Row = Record<string, string>
/** The value in the row of that number, which counts from 0; a line also has the number of its record. What stands before it in the row is known. */
export type Maker = (row: Row, number: number, record: number) => string

/** What the company's map knows of its towns; empty for one that isn't on it. */
export interface TownMap {
  /** `part`, from 0 to 1, says where in the town. */
  positionIn(town: string, part: number): string
  routeFrom(town: string): string
}

/** What a recipe may need to know beside its row. */
export interface Surroundings {
  /** Tells its values apart from those of other columns, which are as much by chance. */
  place: string
  columns: readonly Column[]
  /** How many rows there are. */
  count: number
  days: Days
  records(object: string): Pick<Records, 'find' | 'someKey' | 'keysWhere' | 'groups'>
  map: TownMap
  /** What a further form holds of the record of that number. */
  lines(form: number, record: number): Row[]
  lineCount(form: number, record: number): number
}

/** A column of the same row, which a recipe names. */
function named({ place, columns }: Surroundings, name: string): Column {
  const column = columns.find((one) => one.name === name)
  if (!column) throw new CompanyMistake(`${place}: a value names "${name}", which is no column of its form.`)
  return column
}

/** "{column}", "{column.column of the record that it names}" and "{###}", the row's number with at least as many digits. */
function template(text: string, surroundings: Surroundings): Maker {
  const { place, records } = surroundings
  const parts = text.split(/\{([^{}]*)\}/).map((part, index): Maker => {
    if (index % 2 === 0) return () => part
    if (/^#+$/.test(part)) return (_, number) => String(number + 1).padStart(part.length, '0')
    const [name = '', further] = part.split('.')
    const { object } = named(surroundings, name)
    if (!further) return (row) => row[name] ?? ''
    if (!object) throw new CompanyMistake(`${place}: "${text}" can't be had, because "${name}" names no records.`)
    return (row) => records(object).find(row[name] ?? '')?.[further] ?? ''
  })
  return parts.length === 1 ? parts[0]! : (row, number, record) => parts.map((part) => part(row, number, record)).join('')
}

/** The recipe of a column, ready to be used for any row. */
export function makerOf(column: Column, surroundings: Surroundings): Maker {
  const { value, object, choices = '', precision = '0' } = column
  const { place, columns, count, days, map, records, lines, lineCount } = surroundings
  const seed = seedOf(`${place} ${column.name}`)
  const part = (number: number, record: number): number => chance(seed, number, record)
  const written = (amount: number): string => amount.toFixed(Number(precision))

  if (value === undefined && object) {
    // Who edits a record that is there already can book it as it stands. What depends on its row is for whoever describes the row.
    const isBound = /\brow\./.test(choices)
    if (!choices || isBound) return (_, number, record) => records(object).someKey(part(number, record))
    return (_, number, record) => {
      const keys = records(object).keysWhere(choices)
      // Two lines with the same key would be one to whoever changes them.
      const [first, further] = column.key ? [0, number] : [number, 0]
      return keys[(Math.floor(part(first, record) * keys.length) + further) % keys.length] ?? ''
    }
  }
  if (value === undefined) return () => ''
  if (typeof value === 'string') return template(value, surroundings)
  if (Array.isArray(value)) {
    const makers = value.map((one) => template(one, surroundings))
    return (row, number, record) => makers[Math.floor(part(number, record) * makers.length)]!(row, number, record)
  }
  if ('newest' in value) {
    const [newer, older] = [value.value, value.others].map((one) => makerOf({ ...column, value: one }, surroundings))
    return (row, number, record) => (number < count - value.newest ? older! : newer!)(row, number, record)
  }
  if ('of' in value) {
    const { of, by, where = '', sum } = value
    const { name } = columns.find(({ key }) => key)!
    return (row) => {
      const naming = records(of).groups(by, where).get(row[name]!) ?? []
      return written(sum ? naming.reduce((total, one) => total + Number(one[sum]), 0) : naming.length)
    }
  }
  if ('json' in value) {
    const texts = value.json.map((one) => (one === '' ? '' : JSON.stringify(one)))
    return (_, number, record) => texts[Math.floor(part(number, record) * texts.length)]!
  }
  if ('from' in value) {
    const { from, to, step = 1 } = value
    const steps = Math.floor((to - from) / step) + 1
    return (_, number, record) => written(from + step * Math.floor(part(number, record) * steps))
  }
  if ('since' in value) {
    const first = days.read(value.since)
    const length = days.read(value.until) - first + 1
    return (_, number) => days.write(first + Math.floor((length * number) / count))
  }
  if ('after' in value) {
    const [least, most] = value.days
    named(surroundings, value.after)
    return (row, number, record) => days.write(days.read(row[value.after]!) + least + Math.floor(part(number, record) * (most - least + 1)))
  }
  if ('times' in value) {
    const {
      times: [one, other],
      per = 1,
    } = value
    for (const name of value.times) named(surroundings, name)
    // A phone keeps new rows for when there is no network, and would show an amount of nothing for whatever is entered then.
    return (row) => (row[one] && row[other] ? written((Number(row[one]) * Number(row[other])) / per) : '')
  }
  if ('sum' in value) {
    if (value.less) named(surroundings, value.less)
    const rest = (row: Row): number => 1 - Number(row[value.less ?? ''] ?? 0) / 100
    return (row, number) => written(lines(value.form, number).reduce((sum, line) => sum + Number(line[value.sum]), 0) * rest(row))
  }
  if ('positionIn' in value) {
    named(surroundings, value.positionIn)
    return (row, number, record) => map.positionIn(row[value.positionIn] ?? '', part(number, record))
  }
  if ('routeFrom' in value) {
    named(surroundings, value.routeFrom)
    return (row) => map.routeFrom(row[value.routeFrom] ?? '')
  }
  if ('count' in value) return (_, number) => String(lineCount(value.count, number))
  if ('each' in value && object) return (_, number) => records(object).keysWhere(value.each)[number] ?? ''
  throw new CompanyMistake(`${place}: "${column.name}" can't be made of ${JSON.stringify(value)}.`)
}

/** The object from whose records a value is reckoned. */
export const reckonedFrom = ({ value }: Column): string | undefined => (value instanceof Object && 'of' in value ? value.of : undefined)

/** Whether a value is reckoned from other rows. */
export const isReckoned = ({ value }: Column): boolean => value instanceof Object && ('of' in value || 'sum' in value)

/** The number of the form of whose lines a recipe makes the value. */
export function linesOf({ value }: Column): number | undefined {
  if (!(value instanceof Object) || 'of' in value) return undefined
  if ('sum' in value) return value.form
  return 'count' in value ? value.count : undefined
}

/** The columns of its own row of which a recipe makes the value. */
export function sourcesOf({ value }: Column): string[] {
  if (typeof value === 'string' || Array.isArray(value)) return [...String(value).matchAll(/\{(\w+)/g)].map(([, name]) => name!)
  return value && 'times' in value ? value.times : []
}
