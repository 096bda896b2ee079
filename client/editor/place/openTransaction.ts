import { logged } from '../../../kit/log.ts'
import { getStartForm } from '../../objects/details/startForm.ts'
import { newEditorId } from '../createEditor.ts'
import type { Editor } from '../Editor.ts'
import { loadObjectScript } from '../order/objectScript.ts'
import { loadLayouts } from '../requests/loadLayouts.ts'
import { populateItemChangeFields } from '../requests/populateItemChangeFields.ts'
import { askRows, editedForm } from '../requests/requests.ts'
import { beginTransaction } from '../requests/worksOffline.ts'
import { saveAllFormDataMap, storedRows, storeRow } from '../rows/storedForms.ts'
import { text } from '../texts.ts'
import { showForm } from './showForm.ts'
import { endPlace, showBroken } from './showPlace.ts'
import { startBlankRecord } from './startBlankRecord.ts'

/** What is in the way of a record, in words for the user; empty when nothing is. */
type Problem = string

/** From the description of the object to the first form. What can't be had is told, with another try. */
export const openTransaction = (editor: Editor): Promise<void> => open(editor, describe)

/** The same editor with a new, empty record and an editor id of its own. */
export function startAnew(editor: Editor): Promise<void> {
  const { model, details, subFormRows } = editor
  endPlace(editor)
  for (const { no } of details.forms) {
    model.clear(Number(no))
    delete model.formXml[Number(no)]
  }
  subFormRows.clear()
  editor.mode = 'A'
  editor.keys = ''
  editor.editorId = newEditorId()
  beginTransaction(editor)
  editor.isChanged = false
  return open(editor, loadRecord)
}

async function open(editor: Editor, load: (editor: Editor) => Promise<Problem>): Promise<void> {
  if (editor.place.kind !== 'opening') {
    editor.place = { kind: 'opening' }
    editor.redraw()
  }
  const problem = (await logged('ZynTransEditor', 'open', () => load(editor))) ?? text.notLoaded
  if (editor.left.aborted) return
  if (problem) showBroken(editor, problem, () => void open(editor, load))
  else showForm(editor, getStartForm(editor.details))
}

async function describe(editor: Editor): Promise<Problem> {
  if (!(await loadLayouts(editor))) return text.notLoaded
  const [script, hasFields, problem] = await Promise.all([
    loadObjectScript(editor.entry),
    populateItemChangeFields(editor),
    loadRecord(editor),
  ])
  editor.script = script
  return hasFields ? problem : text.notLoaded
}

async function loadRecord(editor: Editor): Promise<Problem> {
  const isNew = editor.mode === 'A'
  const form = getStartForm(editor.details)
  const request = { ...editedForm(editor, form), domID: '1' }
  const answer = await askRows(editor, request, { step: 'open', form })
  if (answer.kind !== 'reply') return 'message' in answer ? answer.message : text.notLoaded
  const { reply } = answer
  if (reply.kind === 'no rows' && !isNew) return text.noRecord
  saveAllFormDataMap(editor, reply.kind === 'rows' ? reply.xml : '')
  if (isNew) fillIn(editor, form)
  return ''
}

/** A new record begins with the values that it was opened with, where the server has none of its own. */
function fillIn(editor: Editor, form: number): void {
  const findRow = () => storedRows(editor, 1)[0] ?? storedRows(editor, form)[0]
  if (!findRow()) startBlankRecord(editor, form)
  const row = findRow()!
  const given = Object.entries(editor.entry.preset).filter(([name]) => !row.fields.get(name)?.value)
  for (const [name, value] of given) row.fields.set(name, { attributes: {}, ...row.fields.get(name), value })
  if (given.length) storeRow(editor, row)
}
