import type { Editor } from '../Editor.ts'
import { startBlankRecord } from '../place/startBlankRecord.ts'
import { text } from '../texts.ts'
import { needLayout } from './loadLayouts.ts'
import { askRows, editedForm } from './requests.ts'

/**
 * Asks the server for all rows of the record, or for the first row of a new one. What is in the way, in words for the user; empty when
 * nothing is.
 */
export async function loadRecord(editor: Editor): Promise<string> {
  const isNew = editor.mode === 'A'
  const { startForm: form = 1 } = editor
  const request = { ...editedForm(editor, form), domID: '1' }
  const answer = await askRows(editor, request, { step: 'open', form })
  if (answer.kind !== 'reply') return 'message' in answer ? answer.message : text.notLoaded
  const { reply } = answer
  if (reply.kind === 'no rows' && !isNew) return text.noRecord
  // It may be another on the server by now.
  editor.isCopy = !isNew && answer.stored && !editor.isOffline
  if (editor.isCopy) editor.mode = 'V'
  editor.rows.saveAllFormDataMap(reply.kind === 'rows' ? reply.xml : '')
  if (!isNew) return ''
  // Its layout says what a new row begins with.
  if (!(await needLayout(editor, form))) return text.notLoaded
  fillIn(editor, form)
  return ''
}

/** A new record begins with the values that it was opened with, where the server has none of its own. */
export function fillIn(editor: Editor, form: number): void {
  const { rows, entry, model } = editor
  const findRow = () => rows.of(1)[0] ?? rows.of(form)[0]
  if (!findRow()) startBlankRecord(editor, form)
  const row = findRow()!
  const given = Object.entries(entry.preset).filter(([name]) => !row.fields.get(name)?.value)
  model.take(given.map(([name, value]) => [`Detail${row.form}.${row.domID}.${name}`, { value }]))
}
