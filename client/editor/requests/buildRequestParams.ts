import { writeRecordDocument } from '../../../wire/records/recordDocument.ts'
import { session } from '../../core/session.ts'
import type { Editor } from '../Editor.ts'

const separator = '-!SEP!-'

/** Only the fields. A "<" begins the row: a value that holds the separator has none, for it is encoded. */
export const pageFields = (editor: Editor, formNo: number): string => buildRequestParams(editor, formNo).split(/-!SEP!-(?=<|$)/)[0] ?? ''

/** The page of a wizard as it is sent: its fields as parameters, and its row. Empty for a form that isn't drawn field by field. */
export function buildRequestParams({ entry, details, model, place, isOffline }: Editor, formNo: number): string {
  const kind = details.getFormDetails(formNo)?.scrFlag.toUpperCase()
  if (kind !== 'F' && !(kind === 'T' && session.page.callerInterface === 'MOBILE')) return ''
  model.setFormNo(formNo)
  const detail = model.getWizardDetailXml(entry.object.name, formNo, place.kind === 'form' ? place.domID : '')
  return model.getFormParamString() + separator + (isOffline ? detail : writeRecordDocument(detail))
}
