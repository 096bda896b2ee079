import { readXml, textOf } from '../../../kit/texts/xml.ts'
import { type DetailRow, isDeleted, readDetails, selectBox } from '../../../wire/records/detailXml.ts'
import { writeFormRows } from '../../../wire/records/formRows.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import type { BusinessObject, Form } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { readScript, readSheet } from '../details/sheets.ts'
import { errorReply, type NamedError, writeErrors } from '../errors.ts'
import { canChoose, dropLostChoices } from '../lookups/choices.ts'
import type { Session, Visitor } from '../visitors.ts'
import { editorOf } from './editorOf.ts'
import type { Row } from './recipes.ts'
import { toDetail, toFields, toRow, writeRecord } from './recordRows.ts'
import { blankRow, derive, numbered, objectionsTo } from './rules.ts'
import { formAfter } from './subForms.ts'
import { changeTax, describeTax, findForm, objectionsToTaxes } from './taxes.ts'

/** A new row. A line has a number at once, by which others can belong to it. */
export function newDetail(visitor: Visitor, object: BusinessObject, formNo: number, domID: string, given?: Row): DetailRow {
  const form = object.forms[formNo - 1]!
  const row = blankRow(visitor, form, given)
  return toDetail(visitor, object, formNo, domID, formNo > 1 ? numbered(visitor, form, row, Number(domID) - 1) : row)
}

/** A record with the rows of all its forms, or one new row of a form. */
function sendRecord(object: BusinessObject, { visitor, values }: Asked): string {
  const { EDIT_FLAG, FORM_NO, LAST_DOM_ID = '1', PK_VALUES = '' } = values
  if (!object.forms[Number(FORM_NO) - 1]) return errorReply.named('E', `There is no form ${FORM_NO}.`)
  if (values.pageContext === '2') return offerRows(object, visitor, Number(FORM_NO))
  if (EDIT_FLAG === 'A') return writeFormRows([newDetail(visitor, object, Number(FORM_NO), LAST_DOM_ID)])
  return writeRecord(visitor, object, PK_VALUES)
}

/** All that can be chosen in a form, with nothing chosen yet. */
function offerRows(object: BusinessObject, visitor: Visitor, formNo: number): string {
  const { offers = '', columns } = object.forms[formNo - 1]!
  const column = columns.find(({ name }) => name === offers)
  if (!column?.object) return writeFormRows([])
  const records = recordsFor(visitor, column.object)
  const keys = records.rows().filter(canChoose(column, {})).map(records.company.keyOf)
  const rows = keys.map((key, index) => newDetail(visitor, object, formNo, String(index + 1), { [offers]: key }))
  const box = { value: 'false', attributes: {} }
  return writeFormRows(rows.map((row) => ({ ...row, fields: new Map([...row.fields, [selectBox, box]]) })))
}

/** What follows from the new value of a column: values of others, and what may be done with them. */
export function changeItem(object: BusinessObject, { visitor, values }: Asked): string {
  const { FORM_NO, FIELD_NAME, DETAIL_XML = '', DOM_ID = '1' } = values
  const formNo = Number(FORM_NO)
  const form = object.forms[formNo - 1]
  const detail = readDetails(DETAIL_XML, formNo)[0]
  const column = form?.columns.find(({ name }) => name === FIELD_NAME)
  if (!form || !detail || !column) return errorReply.named('E', `There is no "${FIELD_NAME}" in form ${FORM_NO}.`)

  const given = toRow(detail)
  // Whoever has emptied it is told when he goes on.
  const [objection] = given[column.name] ? objectionsTo(visitor, form, given, [column]) : []
  if (objection?.type === 'E') return errorReply.named('E', objection.description, { field: column.name, domID: DOM_ID })
  const row = derive(visitor, form, dropLostChoices(visitor, form.columns, derive(visitor, form, given)))
  const led = form.columns.filter((one) => one.protectedIf || one.hiddenIf || row[one.name] !== given[one.name])
  return writeFormRows([{ form: formNo, domID: DOM_ID, attributes: {}, fields: toFields(visitor, form, row, led) }])
}

/** The same in a process, which names the column in the header of the change. */
function changeProcessItem(object: BusinessObject, { visitor, values }: Asked): string {
  const { FORM_NO, DETAIL_DOM = '', TRANS_DOM = '' } = values
  const [detail] = readDetails(DETAIL_DOM, Number(FORM_NO))
  const FIELD_NAME = textOf(readXml(TRANS_DOM)!, 'focusedColumn')
  return changeItem(object, { visitor, values: { FORM_NO, FIELD_NAME, DETAIL_XML: DETAIL_DOM, DOM_ID: detail?.domID } })
}

export function objectionsToRows(visitor: Visitor, form: Form, rows: DetailRow[]): NamedError[] {
  // What the server reckons itself is looked at when everything is there.
  const entered = form.columns.filter(({ protect }) => !protect)
  return rows
    .filter((row) => !isDeleted(row))
    .flatMap((row) =>
      [...objectionsTo(visitor, form, toRow(row), entered), ...objectionsToTaxes(visitor, form, toRow(row))].map((one) => ({
        ...one,
        domID: row.domID,
      })),
    )
}

/** Checks rows with which their user is done, and says what follows from them. */
function confirmRows(object: BusinessObject, { visitor, values }: Asked): string {
  const { FORM_NO, DETAIL_XML, CHG_STR = '' } = values
  const formNo = Number(FORM_NO)
  const form = findForm(object, formNo)
  if (!form) return errorReply.named('E', `There is no form ${FORM_NO}.`)
  const rows = readDetails(DETAIL_XML ?? CHG_STR, formNo)
  const objections = objectionsToRows(visitor, form, rows)
  const mistakes = objections.filter(({ type }) => type === 'E')
  if (mistakes.length) return writeFormRows([], writeErrors(mistakes))
  const reckoned = rows.map((row) => {
    const led = form.columns.filter(({ protect }) => protect)
    return { form: formNo, domID: row.domID, attributes: {}, fields: toFields(visitor, form, derive(visitor, form, toRow(row)), led) }
  })
  return writeFormRows(reckoned, objections.length ? writeErrors(objections) : '')
}

/** Nothing is kept here before the end of a record, so that nothing has to be given up. */
const giveUpRows = (): string => done

/** Checks a form that is left, and says what a new record has in the next one. */
function checkForm(object: BusinessObject, asked: Asked, session: Session): string {
  const { visitor, values } = asked
  const { FORM_NO, EDIT_FLAG, CHG_STR = '' } = values
  const formNo = Number(FORM_NO)
  const form = object.forms[formNo - 1]
  if (!form) return errorReply.named('E', `There is no form ${FORM_NO}.`)
  const objections = objectionsToRows(visitor, form, readDetails(CHG_STR, formNo))
  const mistakes = objections.filter(({ type }) => type === 'E')
  if (mistakes.length) return writeFormRows([], writeErrors(mistakes))
  const next = formAfter(object, formNo)
  const initial = EDIT_FLAG === 'A' ? (object.forms[next - 1]?.initial ?? []) : []
  const rows = initial.map((given, index) => newDetail(visitor, object, next, String(index + 1), given))
  if (rows.length) visitor.filled.add(`${editorOf(object, asked, session)} ${next}`)
  return rows.length || objections.length ? writeFormRows(rows, objections.length ? writeErrors(objections) : '') : 'SUCCESS'
}

/** What is asked while a record is being edited. */
export const editing: SessionAnswers = {
  'ZynEditorHandlerServlet XML_DATA_DETAIL': about(sendRecord),
  'ZynEditorHandlerServlet NEXT': about(checkForm),
  'RIAWizardHandlerServlet ITEM_CHANGE': about(changeItem),
  'WebWXPProcessServlet post_item_change': about(changeProcessItem),
  'RIAWizardHandlerServlet VALIDATE': about(confirmRows),
  'RIAWizardHandlerServlet DESELECT': about(giveUpRows),
  'ZynEditorHandlerServlet ADD_DETAIL_DOM': about(confirmRows),
  'WebWXPRequestHandlerServlet ITEM_CHANGE': about(changeTax),
  'ZynEditorHandlerServlet GET_TAXENV_DESCRIPTION': describeTax,
  'webwxp/xsl/': ({ values }) => readSheet(values.file ?? '') ?? errorReply.named('E', 'There is no such file.'),
  'webwxp/js/': ({ values }) => readScript(values.file ?? ''),
}
