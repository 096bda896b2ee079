import { writeXml } from '../../kit/texts/xml.ts'
import { findDetails } from './detailXml.ts'

/** A column of the small table that a field can hold. */
export interface CustomColumn {
  name: string
  label: string
  isNumber: boolean
  isProtected: boolean
  /** The longest text of a cell; 0 for any. */
  length: number
}

/** What a field with a table has in it: each row by its key, with its cells by the names of their columns. */
interface CustomRows {
  columns: readonly CustomColumn[]
  rows: ReadonlyMap<string, Readonly<Record<string, string>>>
}

/** Parts the cells of a row. */
export const separator = '|'
/** Stands for one that somebody has typed into a cell: he has to mend it before the record is booked. */
const typedSeparator = '\uE000'
const definitions = ['name', 'disp_name', 'type', 'protect', 'length']
type Members = Record<string, unknown>

/** What a field without a value has in it: the stock of each batch, with one empty row. */
const standard: Members = {
  name: 'stock|stock_info|expiry_date',
  disp_name: 'Pend Stk.|Batch No.|Expiry',
  type: 'number|text|text',
  protect: '0|0|1',
  1: '||',
}

function readMembers(text: string): Members {
  if (!text.trim()) return standard
  try {
    const members: unknown = JSON.parse(text)
    return members instanceof Object && !Array.isArray(members) ? (members as Members) : {}
  } catch {
    return {}
  }
}

/** A list with another number of parts than there are columns belongs to something else. A blank at the end may be one that is being typed. */
function readCells(members: Members, member: string, count: number): string[] | undefined {
  const cells = String(members[member] ?? '').split(separator)
  return cells.length === count ? cells.map((cell) => cell.trimStart().replaceAll(typedSeparator, separator)) : undefined
}

const columnNames = (members: Members): string[] =>
  String(members.name ?? '')
    .split(separator)
    .map((name) => name.trim())
    .filter(Boolean)

/** `{"name": "qty|batch", "disp_name": "Quantity|Batch", "type": "number|text", "protect": "0|0", "1": "5|B-12"}`; the standard ones in an empty text, none in any other. */
export function readCustomRows(text: string): CustomRows {
  const members = readMembers(text)
  const names = columnNames(members)
  const [labels, types, protects, lengths] = definitions.slice(1).map((one) => readCells(members, one, names.length))
  const columns = names.map((name, index): CustomColumn => {
    const isNumber = (types?.[index]?.trim() || 'text') !== 'text'
    const length = Number(lengths?.[index]) || 0
    return { name, label: labels?.[index] || name.replaceAll('_', ' '), isNumber, isProtected: protects?.[index]?.trim() === '1', length }
  })
  const rows = Object.keys(members).flatMap((key) => {
    const cells = definitions.includes(key) ? undefined : readCells(members, key, names.length)
    return cells ? [[key, Object.fromEntries(names.map((name, index) => [name, cells[index]!]))] as const] : []
  })
  return { columns, rows: new Map(rows) }
}

/** The text with another value in one cell. All else stays as it came, also what can't be read. */
export function writeCell(text: string, row: string, column: string, value: string): string {
  const members = readMembers(text)
  const { rows } = readCustomRows(text)
  const cells = { ...rows.get(row), [column]: value }
  return JSON.stringify({
    ...members,
    [row]: columnNames(members)
      // The separator in a cell would make the whole row unreadable.
      .map((name) => cells[name]?.replaceAll(separator, typedSeparator))
      .join(separator),
  })
}

/** The text with one more, empty row. */
export function addCustomRow(text: string): string {
  const members = readMembers(text)
  const names = columnNames(members)
  if (!names.length) return text
  const keys = Object.keys(members).map(Number).filter(Number.isFinite)
  return JSON.stringify({ ...members, [Math.max(1, ...keys) + 1]: separator.repeat(names.length - 1) })
}

export function removeCustomRow(text: string, row: string): string {
  const { [row]: _, ...members } = readMembers(text)
  return JSON.stringify(members)
}

/** Cuts an answer about a row into the values of such columns, which belong to the small table, and the rest. */
export function cutCells(
  answer: string,
  form: number,
  columns: readonly string[],
): { cells: [name: string, value: string][]; rest: string } {
  const details = findDetails(answer, form)
  const found = details.flatMap((detail) => [...detail.children].filter(({ nodeName }) => columns.includes(nodeName)))
  const cells = found.map(({ nodeName, textContent }): [string, string] => [nodeName, textContent ?? ''])
  for (const element of found) element.remove()
  return { cells, rest: cells.length ? writeXml('Root', details.map(({ outerHTML }) => outerHTML).join('')) : answer }
}
