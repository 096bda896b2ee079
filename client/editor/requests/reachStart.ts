import type { Editor } from '../Editor.ts'
import { isBmrObject } from '../isBmrObject.ts'
import { startBlankRecord } from '../place/startBlankRecord.ts'
import { offerRows } from '../rows/choice/offerRows.ts'
import { proposeRows } from '../rows/store/proposeRows.ts'
import { text } from '../texts.ts'
import { needLayout } from './loadLayouts.ts'
import { askRows, editedForm } from './requests.ts'
import { validateParentForm } from './validateParentForm.ts'

/**
 * Whoever begins a new record reaches the form with which it begins: those before it have what they would have had on the way, and so has
 * a list of rows. What is in the way, in words for the user; empty when nothing is.
 */
export async function reachStart(editor: Editor): Promise<string> {
  const { details, rows, entry, startForm: start = 1 } = editor
  if (!(await needLayout(editor, 1))) return text.notLoaded
  if (!rows.of(1).length) startBlankRecord(editor, 1)
  takeGiven(editor)
  if (start === 1) return ''
  await goThere(editor, start)
  // A server that keeps the pages of a wizard hasn't got what was given here.
  if (isBmrObject(entry.object)) editor.followedIn = ''
  if (details.hasSeveralRows(start)) await offerRows(editor, start)
  else if (!rows.of(start).length) return askFirstRow(editor, start)
  return ''
}

/** A new record begins with the values that it was opened with: those of its own columns, where the server has none itself. */
function takeGiven({ rows, entry, model, layouts }: Editor): void {
  const [row] = rows.of(1)
  const own = new Set(layouts?.layouts.get('1')?.ColumnObject.map(({ name }) => name))
  const given = Object.entries(entry.preset).filter(([name]) => own.has(name) && !row!.fields.get(name)?.value)
  const chosen = Object.entries(entry.chosen ?? {}).filter(([name]) => row!.fields.has(name))
  model.take([...given, ...chosen].map(([name, value]) => [`Detail1.${row!.domID}.${name}`, { value }]))
}

/**
 * The server says what a form begins with when the one before is left. It refuses one that still has to be filled in: then the rows come
 * once the user has been there, and nobody is told now. Without a network nobody has any.
 */
async function goThere(editor: Editor, start: number): Promise<void> {
  const { details, model } = editor
  const way = details.forms.map(({ no }) => Number(no)).filter((form) => form <= start && !details.isSubForm(form))
  for (const [index, next] of way.slice(1).entries()) {
    if (editor.isOffline) return
    editor.formNo = way[index]!
    model.setFormNo(editor.formNo)
    const answer = await validateParentForm(editor, next)
    if (answer.kind !== 'reply') return
    if (answer.reply.kind === 'rows') proposeRows(editor, next, answer.reply.xml)
  }
}

/** Of a form whose fields stand before the user at once. */
async function askFirstRow(editor: Editor, form: number): Promise<string> {
  const answer = await askRows(editor, { ...editedForm(editor, form), domID: '1' }, { step: 'add', form, row: '1' })
  if (answer.kind !== 'reply') return 'message' in answer ? answer.message : text.notLoaded
  if (answer.reply.kind === 'rows') proposeRows(editor, form, answer.reply.xml)
  if (!(await needLayout(editor, form))) return text.notLoaded
  if (!editor.rows.of(form).length) startBlankRecord(editor, form)
  return ''
}
