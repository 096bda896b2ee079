import { writeDetail } from '../../../wire/records/detailXml.ts'
import { holdsSeveral } from '../../objects/lookup/lookupColumns.ts'
import type { PophelpInfoRequest } from '../../objects/lookup/lookupRows.ts'
import { readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldContext } from '../FieldContext.ts'

/** The lookup of a field, for the values that the form has now; nothing where the field has none. */
export function lookupOf(field: Descriptor, { model, record }: FieldContext): PophelpInfoRequest | undefined {
  const { id, name, lookup } = field
  if (!lookup || !record) return undefined
  const { form, domID } = readFieldKey(id)
  const { object, editorId, keys, mode, parentRow: parent, writeEntry, lookupList, input } = record
  const row = model.getRow(form, domID)
  // The server would take the typed letters for a filter, and the few rows that fit them would be kept as the whole list.
  const fields = new Map(row?.fields).set(name, { value: '', attributes: {} })
  // A line's list may depend on what the header says.
  const header = form === 1 ? '' : model.getWizardDetailXml(object, 1, '1')
  const entry = writeEntry?.(name) ?? (row ? writeDetail({ ...row, fields }, object) : '') + header
  const descriptor = holdsSeveral(field, lookup) ? { ...lookup, MULTI_OPT: '1' } : lookup
  const open = keys ? { keys, mode } : undefined
  return { object, form, domID, field: name, descriptor, entry, model, parent, editorId, lookupList, input, record: open }
}
