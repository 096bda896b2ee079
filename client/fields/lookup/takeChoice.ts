import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { dependsOn, takesSeveral, valueColumn } from '../../objects/lookup/lookupColumns.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { lookupOf } from './lookupOf.ts'

/**
 * Writes what was chosen for a field into the form: its value, and what the lookup says of other fields of the same row, such as the
 * customer's name. `among`: what the user could choose from. Of several values those that weren't among them stay.
 */
export function takeChoice(entry: FieldEntry, chosen: readonly LookupRow[], among = chosen): void {
  const { field, context } = entry
  const { model } = context
  const lookup = lookupOf(field, context)
  const [any] = among
  if (!lookup || !any) return
  const { form, domID } = readFieldKey(field.id)
  const isMultiple = takesSeveral(lookup.descriptor)
  const join = (column: string, before: string): string =>
    isMultiple ? joinValues(before, textsOf(chosen, column), textsOf(among, column)) : (chosen[0]?.[column] ?? '')

  const columns = new Map(Object.keys(any).map((column) => [column.toLowerCase(), column]))
  const fixed = dependsOn(lookup.descriptor).add(field.name.toLowerCase())
  for (const name of [...(model.getRow(form, domID)?.fields.keys() ?? [])]) {
    const column = columns.get(name.toLowerCase())
    if (!column || fixed.has(name.toLowerCase())) continue
    const id: FieldId = `Detail${form}.${domID}.${name}`
    const before = model.get(id).value
    const value = join(column, before)
    // Like the choice itself it is the user's: a reply that is still on its way knows only what stood there before.
    if (value !== before) model.type(id, value)
  }
  entry.chosen = chosen[0]
  entry.choose(join(valueColumn(lookup, any), entry.value))
}

const textsOf = (rows: readonly LookupRow[], column: string): string[] => rows.map((row) => row[column]!)

/** A value may have a "," of its own, so the list is not taken apart. */
function joinValues(before: string, chosen: readonly string[], among: readonly string[]): string {
  let rest = `,${before},`
  for (const one of among) if (one && rest.includes(`,${one},`)) rest = rest.replace(`,${one},`, () => ',')
  return [rest, ...chosen].join(',').replace(/,{2,}/g, ',').replace(/^,|,$/g, '')
}
