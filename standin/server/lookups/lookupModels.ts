/*
 * Turns the records of one business object into the rows of a lookup model. `writeModel` cuts them
 * to the model's limit, gives them the model's own columns through `rename` if it has any, keeps
 * those in the scope that is asked for, and hands them on flat or nested by `branches`.
 */
import { fillTemplate } from '../../../kit/texts/fillTemplate.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import { writeLookupModel } from '../../../wire/lookups/readDataModel.ts'
import { findObject, recordsFor } from '../businessData.ts'
import type { Column } from '../businessObject.ts'
import type { LookupModel } from '../company.ts'
import type { Visitor } from '../visitors.ts'

type Row = Record<string, unknown>

/** The records of an object as components choose from them. `isWanted`: those in the scope that is asked for. */
export function writeModel(model: LookupModel, visitor: Visitor, isWanted: (row: Row) => boolean): string {
  const { object, rows: count, filter = '', below, columns: renamed, except = {} } = model
  const records = recordsFor(visitor, object)
  const columns = findObject(object)!.forms[0]!.columns
  const title = columns.find(({ key, label }) => !key && label)?.name ?? ''
  // The limit counts records before the scope narrows them. `isWanted` then sees the reshaped row,
  // so a scope matches the model's column names.
  const rows = records
    .rows()
    .slice(0, count)
    .map((row): Row => {
      const key = records.company.keyOf(row)
      // What `except` holds for a key wins over the renamed columns.
      return renamed ? { ...rename(renamed, columns, row), ...except[key] } : { id: key, value: row[title], ...row }
    })
    .filter(isWanted)
  // A tree starts from rows whose `below` column is exactly '' and then compares that column with
  // the `id` of the row above, so renamed rows need an `id` to nest.
  return writeLookupModel(renamed ? Object.keys(renamed) : columns.map(({ name }) => name), {
    rows: below ? branches(rows, below, '') : rows,
    filter,
    name: '',
  })
}

/** Amounts stand there as people read them. */
function rename(names: Record<string, string>, columns: readonly Column[], row: Row): Row {
  const isAmount = (name: string): boolean => columns.some((one) => one.name === name && one.type === 'decimal' && one.precision === '2')
  const read = (name: string): string => (isAmount(name) ? writeFigure(Number(row[name]), 2) : String(row[name] ?? ''))
  return Object.fromEntries(Object.entries(names).map(([name, text]) => [name, fillTemplate(text, '{x}', read)]))
}

/** Those who stand below one, each with those below him. */
const branches = (rows: readonly Row[], below: string, above: unknown): Row[] =>
  rows.filter((row) => row[below] === above).map((row) => ({ ...row, children: branches(rows, below, row.id) }))
