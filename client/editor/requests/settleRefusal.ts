import { type DetailRow, normalDomID } from '../../../wire/records/detailXml.ts'
import type { ServerError } from '../../../wire/refusal.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { goesOnAnyway } from '../../core/requests/warnings.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { leadToField } from '../place/leadToField.ts'
import { needLayout } from './loadLayouts.ts'

/** The row that the server was asked about: an error needn't name it. */
export type AskedRow = Pick<DetailRow, 'form' | 'domID'>

/**
 * Tells the user why the server refuses a request. True when it is a mere warning and he confirms it; else he is led to the field that
 * is wrong.
 */
export async function settleRefusal(
  editor: Editor,
  refusal: Extract<Answer<unknown>, { kind: 'refused' }>,
  asked?: AskedRow,
): Promise<boolean> {
  const { message, warning, errors } = refusal
  // A server that doesn't know the wizard refuses every step: before the next one it begins anew, with all that has been entered.
  if (!warning && editor.followedIn) editor.followedIn = ''
  if (!warning) await ZynAlert.showAlert(message)
  else if (await goesOnAnyway(message)) return true
  if (!editor.left.aborted) await markErrors(editor, errors, asked)
  return false
}

/** Says at the fields what the server has against them, and leads the user to the first. Gives of how many errors the field is known. */
export async function markErrors(editor: Editor, errors: readonly ServerError[], asked?: AskedRow): Promise<number> {
  const fields: [FieldId, { error: string }][] = []
  for (const error of errors) {
    const id = await findField(editor, error, asked)
    if (id) fields.push([id, { error: error.description || error.message }])
  }
  if (editor.left.aborted) return fields.length
  editor.model.take(fields)
  if (fields[0]) leadToField(editor, fields[0][0])
  return fields.length
}

/** The field that an error is about. Where the error names no form, the current form is searched first, then all others. */
async function findField(editor: Editor, { field, form: named, domID }: ServerError, asked?: AskedRow): Promise<FieldId | undefined> {
  if (!field) return undefined
  const { details, formNo, place, rows: known } = editor
  const forms = named ? [Number(named)] : [formNo, ...details.forms.map(({ no }) => Number(no))]
  for (const form of forms) {
    // The first row of an empty form isn't among its rows until something is entered there.
    const shown = 'over' in place && place.formNo === form ? place.entryRows : []
    const rows = [...shown, ...known.of(form)].map((one) => one.domID)
    const meant = domID || (asked?.form === form ? asked.domID : '')
    const row = meant ? rows.find((one) => normalDomID(one) === normalDomID(meant)) : rows[0]
    // Its user may not have been in the form yet.
    if (!row || !(await needLayout(editor, form))) continue
    const column = editor.layouts?.columnsOf(form).find(({ name }) => name.toLowerCase() === field.toLowerCase())
    if (column) return `Detail${form}.${row}.${column.name}`
  }
  return undefined
}
