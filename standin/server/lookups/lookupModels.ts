import { writeLookupModel } from '../../../wire/lookups/readDataModel.ts'
import { findObject, recordsFor } from '../businessData.ts'
import type { LookupModel } from '../company.ts'
import type { Visitor } from '../visitors.ts'

type Row = Record<string, unknown>

/** The records of an object as components choose from them. */
export function writeModel({ object, rows: count, filter = '', below }: LookupModel, visitor: Visitor): string {
  const records = recordsFor(visitor, object)
  const columns = findObject(object)!.forms[0]!.columns
  const title = columns.find(({ key, label }) => !key && label)?.name ?? ''
  const rows = records
    .rows()
    .slice(0, count)
    .map((row): Row => ({ id: records.company.keyOf(row), value: row[title], ...row }))
  return writeLookupModel(
    columns.map(({ name }) => name),
    { rows: below ? branches(rows, below, '') : rows, filter, name: '' },
  )
}

/** Those who stand below one, each with those below him. */
const branches = (rows: readonly Row[], below: string, above: unknown): Row[] =>
  rows.filter((row) => row[below] === above).map((row) => ({ ...row, children: branches(rows, below, row.id) }))
