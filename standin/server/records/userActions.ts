/*
 * Carries out actions that change the rows an editor sends, with or without asking the user
 * something first. With a question it takes two requests: the first keeps the rows in
 * `visitor.asked` under the editor's id and replies with a blank form, the second checks the
 * answers and applies them to the kept rows. Both ways end in `changeRows`, which sends the
 * changed rows back to the editor and books nothing.
 */
import { readDetails } from '../../../wire/records/detailXml.ts'
import { writeFormRows } from '../../../wire/records/formRows.ts'
import { writeAskedForm } from '../../../wire/records/userAction.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import type { Action, BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { serviceCode, writeLayout } from '../details/descriptions.ts'
import { errorReply, writeErrors } from '../errors.ts'
import type { Visitor } from '../visitors.ts'
import type { Row } from './recipes.ts'
import { toFields, toRow } from './recordRows.ts'
import { blankRow, derive, objectionsTo } from './rules.ts'

/** What the user fills in is a form with one row. */
const askedForm = ({ title, asks = [] }: Action) => ({ title, columns: asks, rows: 1 })

/**
 * An action without `asks` is not found here, so it can't be asked about or answered; `fillForm`
 * looks among all actions instead.
 */
const find = ({ actions = [] }: BusinessObject, code?: string): Action | undefined =>
  actions.find((one) => one.asks && serviceCode(one) === code)

/** What an action wants to know. The rows that it is for come with the question, and are kept until the answer. */
function askUser(object: BusinessObject, { visitor, values }: Asked): string {
  const { EVENT_CODE, EDITOR_ID = '', CHG_STR = '' } = values
  const action = find(object, EVENT_CODE)
  if (!action) return errorReply.named('E', `"${object.title}" has no action "${EVENT_CODE}".`)
  const form = askedForm(action)
  if (!readDetails(CHG_STR, Number(action.formNo)).length) return errorReply.named('E', 'There are no rows to change.')
  // Kept as the text that came, and read again once the answer is there. Another question from the
  // same editor replaces it.
  visitor.asked.set(EDITOR_ID, CHG_STR)
  const row = { form: 1, domID: '1', attributes: {}, fields: toFields(visitor, form, blankRow(visitor, form)) }
  return writeAskedForm(writeLayout(form), writeFormRows([row]))
}

/** Whole pieces only. */
const raised = (value = '', percentage = ''): string => String(Math.max(1, Math.round(Number(value) * (1 + Number(percentage) / 100))))

/** Changes those rows by what the user has entered. */
function takeAnswer(object: BusinessObject, { visitor, values }: Asked): string {
  const { EVENT_CODE, EDITOR_ID = '', CHG_STR = '' } = values
  const action = find(object, EVENT_CODE)
  // In this request CHG_STR holds the answers, the single row of form 1, and no longer the rows to
  // change.
  const [given] = readDetails(CHG_STR, 1)
  const rows = visitor.asked.get(EDITOR_ID)
  if (!action || !given || !rows) return errorReply.named('E', `Nobody was asked anything for "${EVENT_CODE}".`)
  const answers = toRow(given)
  const objections = objectionsTo(visitor, askedForm(action), answers)
  // An error sends no rows back. The kept ones stay in `visitor.asked`, so the user can correct
  // the answers and send them again.
  if (objections.some(({ type }) => type === 'E')) return writeFormRows([], writeErrors(objections))

  // The rows apply once a warning is confirmed.
  return changeRows(object, visitor, action, rows, answers, objections.length ? writeErrors(objections) : '')
}

/** The same without a question: the rows come as their user has left them. */
function fillForm(object: BusinessObject, { visitor, values }: Asked): string {
  const { SERVICE_CODE, XML_STR = '' } = values
  const action = object.actions?.find((one) => serviceCode(one) === SERVICE_CODE)
  return action ? changeRows(object, visitor, action, XML_STR) : errorReply.named('E', `"${object.title}" has no action "${SERVICE_CODE}".`)
}

function changeRows(object: BusinessObject, visitor: Visitor, action: Action, rows: string, answers: Row = {}, errors = ''): string {
  const formNo = Number(action.formNo)
  const form = object.forms[formNo - 1]!
  // What is set comes after what is raised and wins if both name the same column. Raising "15" by
  // "10" gives 16.5 and so "17", while "0" becomes "1". Without answers the percentage counts as
  // 0, so a value is only rounded and kept at 1 or more, and each {name} in a set text becomes
  // empty.
  const change = (row: Row): Row => ({
    ...row,
    ...Object.fromEntries(Object.entries(action.raise ?? {}).map(([name, by]) => [name, raised(row[name], answers[by])])),
    ...Object.fromEntries(
      Object.entries(action.set ?? {}).map(([name, text]) => [name, text.replace(/\{(\w+)\}/g, (_, one) => answers[one] ?? '')]),
    ),
  })
  // Deriving has to follow the change, so that protected columns made of the changed ones agree
  // with them. It gets no whole record here, so sums over the lines of further forms stay as they
  // were sent. Each row keeps its `domID`, by which it can be matched to the one that was sent.
  return writeFormRows(
    readDetails(rows, formNo).map((row) => ({
      form: formNo,
      domID: row.domID,
      attributes: {},
      fields: toFields(visitor, form, derive(visitor, form, change(toRow(row)))),
    })),
    errors,
  )
}

export const userActions: SessionAnswers = {
  WebWXPServiceHandlerServlet3: about(fillForm),
  'WebWXPRequestHandlerServlet USER_ACTION': about(askUser),
  'WebWXPRequestHandlerServlet USER_ACTION_SET_DATA': about(takeAnswer),
}
