import type { FormRows } from '../../../wire/records/formRows.ts'
import { nextForm } from '../../../wire/records/nextForm.ts'
import type { Answer } from '../../core/requests/ask.ts'
import type { Editor } from '../Editor.ts'
import { askStep, editedForm } from './requests.ts'

/** Has the server check the current form. Nobody is asked about a record that is only viewed. */
export async function validateParentForm(editor: Editor, next: number): Promise<Answer<FormRows>> {
  const { entry, model, formNo: form, mode } = editor
  if (mode === 'V') return { kind: 'reply', reply: { kind: 'no rows' }, stored: false }
  const detail = model.getEditorXMLFromMap(entry.object.name, form)
  const request = { ...editedForm(editor, form), fields: model.getFormParamString(), detail }
  return askStep(editor, nextForm, request, { step: 'next', form, next, detail })
}
