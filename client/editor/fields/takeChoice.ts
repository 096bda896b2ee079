import type { LookupRow } from '../../../wire/lookup.ts'
import { type FieldId, readFieldKey } from '../../objects/fieldKey.ts'
import { lookupValue } from '../../objects/lookupColumns.ts'
import type { FieldEntry } from './FieldEntry.ts'
import { lookupOf } from './lookupOf.ts'

/**
 * Writes what was chosen in a field's list into the form: its value, and what the list says of other fields of the same row, such
 * as the customer's name. Several values are joined by ","; where none was chosen, what the list's columns have filled is emptied.
 */
export function takeChoice(entry: FieldEntry, chosen: readonly LookupRow[], columns = Object.keys(chosen[0] ?? {})): void {
  const { field, context } = entry
  const { model } = context
  const lookup = lookupOf(field, context)
  if (!lookup) return
  const { form, domID } = readFieldKey(field.id)
  const fields = [...(model.getRow(form, domID)?.fields.keys() ?? [])]
  const others = fields.flatMap((name): [FieldId, { value: string }][] => {
    const column = columns.find((one) => one.toLowerCase() === name.toLowerCase())
    return column && name !== field.name ? [[`Detail${form}.${domID}.${name}`, { value: chosen.map((row) => row[column]).join(',') }]] : []
  })
  model.take(others)
  entry.choose(chosen.map((row) => lookupValue(lookup, row)).join(','))
}
