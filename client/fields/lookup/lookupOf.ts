import { writeDetail } from '../../../wire/records/detailXml.ts'
import { holdsSeveral } from '../../objects/lookup/lookupColumns.ts'
import type { PophelpInfoRequest } from '../../objects/lookup/lookupRows.ts'
import { readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldContext } from '../FieldContext.ts'

/** The list of a field, as it is for what has been entered by now; nothing where it has none. */
export function lookupOf(field: Descriptor, { model, record }: FieldContext): PophelpInfoRequest | undefined {
  const { id, name, lookup } = field
  if (!lookup || !record) return undefined
  const { form, domID } = readFieldKey(id)
  const { object, editorId, keys, mode, parentRow: parent, writeEntry } = record
  const row = model.getRow(form, domID)
  // A server that finds it there would send only what fits the first letters, and that would be kept as the whole list.
  const fields = new Map(row?.fields).set(name, { value: '', attributes: {} })
  // A line's list may depend on what the header says.
  const header = form === 1 ? '' : model.getWizardDetailXml(object, 1, '1')
  const entry = writeEntry?.(name) ?? (row ? writeDetail({ ...row, fields }, object) : '') + header
  const descriptor = holdsSeveral(field, lookup) ? { ...lookup, MULTI_OPT: '1' } : lookup
  return { object, form, field: name, descriptor, entry, model, parent, editorId, record: keys ? { keys, mode } : undefined }
}
