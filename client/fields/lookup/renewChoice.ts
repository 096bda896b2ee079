import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { valueColumn } from '../../objects/lookup/lookupColumns.ts'
import { renewRows } from '../../objects/lookup/lookupRows.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { lookupOf } from './lookupOf.ts'

/**
 * The phone may have had a chosen row for weeks. What the form still has of it, such as its price, gives way to what the server's list says
 * by now; what its user or the server has changed since stays. He may be done with the form before the list is there. A line that he has put
 * back as it was, or deleted, is another by then.
 */
export async function renewChoice(entry: FieldEntry, row: LookupRow, since = entry.context.model.leaving()): Promise<void> {
  const { field, context, value } = entry
  const { model } = context
  const lookup = lookupOf(field, context)
  if (!lookup) return
  const { form, domID } = readFieldKey(field.id)
  const line = model.getRow(form, domID)
  const rows = (await renewRows(lookup, [row], { suggests: true })) ?? []
  const own = valueColumn(lookup, row)
  const [newest, ...others] = rows.filter((one) => one[own] === value)
  if (!newest || others.length || entry.chosen !== row || entry.value !== value || model.getRow(form, domID) !== line) return
  const names = new Map([...(line?.fields.keys() ?? [])].map((name) => [name.toLowerCase(), name]))
  const changed = Object.entries(newest).flatMap(([column, now]): [FieldId, string][] => {
    const id: FieldId = `Detail${form}.${domID}.${names.get(column.toLowerCase())}`
    const isOurs = names.has(column.toLowerCase()) && !model.isEntered(id, since) && model.get(id).value === (row[column] ?? '')
    return isOurs && now !== model.get(id).value ? [[id, now]] : []
  })
  entry.chosen = newest
  for (const [id, now] of changed) model.type(id, now, since)
  if (changed.length) entry.done(true, since)
}
