import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { matchWithCSV, placeAmong } from '../../objects/lookup/LookupSelection.ts'
import { dependsOn, lookupValue, takesSeveral, valueColumn } from '../../objects/lookup/lookupColumns.ts'
import { isSameRow } from '../../objects/lookup/lookupRows.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { lookupOf } from './lookupOf.ts'
import { renewChoice } from './renewChoice.ts'

/**
 * Writes what was chosen for a field into the form: its value, and what the lookup says of other fields of the same row, such as the
 * customer's name. `among`: what the user could choose from. Of several values those that weren't among them stay. The row that was
 * taken before changes nothing: what the server has made of its values since then stays. So does what its user has entered `since`, and what
 * the record says of those that were among several values `before`.
 */
export function takeChoice(entry: FieldEntry, chosen: readonly LookupRow[], among = chosen, since?: number, before = entry.value): void {
  const { field, context } = entry
  const { model } = context
  const lookup = lookupOf(field, context)
  const [any] = among
  if (!lookup || !any) return
  const { form, domID } = readFieldKey(field.id)
  const isMultiple = takesSeveral(lookup.descriptor)
  const join = (column: string, text: string, without?: ReadonlySet<LookupRow>): string => {
    if (!isMultiple) return chosen[0]?.[column] ?? ''
    const textsOf = (rows: readonly LookupRow[]): string[] => rows.flatMap((row) => (without?.has(row) ? [] : (row[column] ?? '')))
    return joinValues(text, textsOf(chosen), textsOf(among))
  }

  const value = join(valueColumn(lookup, any), entry.value)
  const [row] = isMultiple ? [] : chosen
  if (row && entry.chosen && isSameRow(row, entry.chosen) && value === entry.found) {
    entry.choose(value)
    return
  }

  let isOther = false
  const known = new Set(chosen.filter((row) => matchWithCSV(before, lookupValue(lookup, row))))
  // A list whose rows all lack a column takes away what the row of before had there.
  const columns = new Map(Object.keys({ ...entry.chosen, ...any }).map((column) => [column.toLowerCase(), column]))
  const fixed = dependsOn(lookup.descriptor).add(field.name.toLowerCase())
  // Data models that list boxes use, too, say the code and the words of each row once more in "id" and "value": an amount may be called so.
  const listBox = ['id', 'value']
  if (lookup.descriptor.DATA_MODEL_NAME && columns.size > 2 && listBox.every((name) => columns.has(name)))
    for (const name of listBox) fixed.add(name)
  // Where the lookup is made for a single value, what its rows say of other fields doesn't hold for several values.
  const isForOne = isMultiple && !takesSeveral(field.lookup!)
  const own = model.getRow(form, domID)?.fields.keys() ?? []
  const names = new Map([...(context.record?.columns ?? []), ...own].map((name) => [name.toLowerCase(), name]))
  for (const name of isForOne ? [] : names.values()) {
    const column = columns.get(name.toLowerCase())
    if (!column || fixed.has(name.toLowerCase())) continue
    const id: FieldId = `Detail${form}.${domID}.${name}`
    if (since !== undefined && model.isEntered(id, since)) continue
    const old = model.get(id).value
    const said = join(column, old, old.trim() ? known : undefined)
    if (said === old) continue
    // It counts as typed by the user: a reply that is still on its way knows only the old value, and must not bring it back.
    model.type(id, said, since)
    isOther = true
  }
  model.noteMatch(field.id)
  entry.chosen = chosen[0]
  entry.choose(value, isOther, since)
  if (row) void renewChoice(entry, row, since)
}

function joinValues(before: string, chosen: readonly string[], among: readonly string[]): string {
  const pieces = before.split(',')
  for (const one of among) {
    const place = placeAmong(pieces, one)
    if (place) pieces.splice(place.start, place.length)
  }
  return [...pieces, ...new Set(chosen)]
    .filter((one) => one.trim())
    .join(',')
    .trim()
}
