import { debug } from '../../../kit/log.ts'
import { writeXml } from '../../../kit/xml.ts'
import { type DetailRow, isDeleted, readDetails, writeDetail } from '../../../wire/records/detailXml.ts'
import { deleteFrom, mergeRows, rowsOf, splitForms } from '../../../wire/records/formRows.ts'
import type { FormDataModel } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'

/** Cuts a reply about the whole record into the stored XML of each form. */
export function saveAllFormDataMap({ model, details }: Editor, reply: string): void {
  const forms = details.forms.map(({ no }) => Number(no))
  for (const [form, xml] of splitForms(reply, forms)) model.formXml[form] = xml
}

const merge = ({ model }: Pick<Editor, 'model'>, formNo: number, rows: string): void => {
  if (rows) model.formXml[formNo] = mergeRows(model.formXml[formNo], rows, formNo)
}

/** Puts the rows of a form, as they stand in the model, into its stored XML. Every way off a form or row begins with it. */
export function keepForm(editor: Editor, formNo = editor.formNo): void {
  const { model, entry, subFormRows } = editor
  const isWhole = model.isLoaded(formNo)
  const before = storedRows(editor, formNo)
  merge(editor, formNo, model.getChangedXml(entry.object.name, formNo))
  model.settle(formNo, isWhole)
  subFormRows.follow(formNo, before)
}

/** The model gets the rows of a form as they are stored. */
export function loadForm({ model }: Editor, formNo: number): void {
  const xml = model.formXml[formNo]
  if (!xml || model.isLoaded(formNo)) return
  model.loadDetailXml(formNo, xml)
  model.settle(formNo, true)
}

/** Puts rows into the stored XML of a form: in the place of those with their ids, or behind the others. */
export const storeRows = (editor: Pick<Editor, 'model' | 'entry'>, formNo: number, rows: readonly DetailRow[]): void =>
  merge(editor, formNo, rows.map((row) => writeDetail(row, editor.entry.object.name)).join(''))

export const storeRow = (editor: Editor, row: DetailRow): void => storeRows(editor, row.form, [row])

/** Long forms take their time to be read, and a page asks for its rows again and again. */
const known = new WeakMap<FormDataModel, Map<number, { xml: string; rows: DetailRow[] }>>()

function allRows({ model }: Pick<Editor, 'model'>, formNo: number): DetailRow[] {
  const xml = model.formXml[formNo]
  if (!xml) return []
  const forms = known.get(model) ?? new Map<number, { xml: string; rows: DetailRow[] }>()
  known.set(model, forms)
  const before = forms.get(formNo)
  if (before?.xml === xml) return before.rows
  const rows = readDetails(xml, formNo)
  forms.set(formNo, { xml, rows })
  return rows
}

/** What the server puts into a form before it is first shown. Where there are rows already, these are the user's. */
export function takeDefaultRows(editor: Editor, formNo: number, reply: string): void {
  if (!allRows(editor, formNo).length) Object.assign(editor.model.formXml, Object.fromEntries(splitForms(reply, [formNo])))
}

/** The rows of a form as they are stored, without those that are to be deleted. */
export const storedRows = (editor: Pick<Editor, 'model'>, formNo: number): DetailRow[] =>
  allRows(editor, formNo).filter((row) => !isDeleted(row))

/** Marks a row for deletion; one that the server doesn't know yet is dropped. */
export function deleteRow(editor: Editor, formNo: number, domID: string): void {
  const { model } = editor
  model.formXml[formNo] = deleteFrom(model.formXml[formNo], formNo, domID)
  model.clear(formNo, domID)
  editor.isChanged = true
}

/** The rows of all forms, from the first to the last. */
const everyForm = ({ model }: Editor, write: (xml: string, form: number) => string): string =>
  Object.entries(model.formXml)
    .map(([form, xml]) => write(xml, Number(form)))
    .join('')

/** All forms for the summary. */
export function generateAllFormXML(editor: Editor): string {
  const xml = writeXml('DocumentRoot', everyForm(editor, editor.ways.summaryRows))
  debug(() => `ZynParentEditor.generateAllFormXML() : ${xml}`)
  return xml
}

/** All forms for the server, deleted rows included. */
export const allDetails = (editor: Editor): string => everyForm(editor, rowsOf)
