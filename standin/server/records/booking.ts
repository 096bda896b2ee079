import { readList } from '../../../kit/texts/lists.ts'
import { readXml, textOf } from '../../../kit/texts/xml.ts'
import { attributeNode, type DetailRow, isDeleted, readDetails } from '../../../wire/records/detailXml.ts'
import { writeFinishMessage } from '../../../wire/records/finishMessage.ts'
import { writeBooked } from '../../../wire/records/finishTransaction.ts'
import { writeFormRows } from '../../../wire/records/formRows.ts'
import { taxField } from '../../../wire/records/taxes.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import { type BusinessObject, type Form, isWizard } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply, type NamedError, writeErrors } from '../errors.ts'
import { push } from '../push.ts'
import { colleaguesOf } from '../social/Colleagues.ts'
import { type Session, sentBy, type Visitor } from '../visitors.ts'
import { editorOf } from './editorOf.ts'
import type { Row } from './recipes.ts'
import { rowKey, toDetails, toRow } from './recordRows.ts'
import { blankRow, derive, numbered, objectionsTo } from './rules.ts'
import { follow, formAfter, isLink, isSubForm, misplaced } from './subForms.ts'
import { objectionsToTaxes } from './taxes.ts'
import { gatherPages } from './wizards.ts'

/** A row of a record that is put together from what an editor has sent, and its id there. */
interface Taken {
  row: Row
  domID: string
}

/** Rows that don't say so themselves are as they were. */
const isChanged = ({ fields }: DetailRow): boolean => fields.get(attributeNode)?.attributes.IS_CHANGE?.toUpperCase() === 'Y'

/** What can't be edited is the server's own: it may have changed since. */
const fillIn = ({ columns }: Form, row: Row, sent: Row): Row => ({
  ...row,
  ...Object.fromEntries(columns.flatMap(({ name, protect }) => (protect || sent[name] === undefined ? [] : [[name, sent[name]]]))),
  ...(sent[taxField] && { [taxField]: sent[taxField] }),
})

/** A new row keeps the number that its editor knows it by until the record is stored: what belongs to it has that, too. */
const startRow = (visitor: Visitor, form: Form, sent: Row): Row =>
  blankRow(visitor, form, Object.fromEntries(form.columns.flatMap((one) => (isLink(form, one) ? [[one.name, sent[one.name] ?? '']] : []))))

/** A form as it stood, with the rows that were sent: new ones at the end, deleted ones gone. */
function takeForm(visitor: Visitor, object: BusinessObject, formNo: number, before: Row[], key: string, details: string): Taken[] {
  const form = object.forms[formNo - 1]!
  const taken = new Map(before.map((row, index) => [rowKey(object, formNo, row, key), { row, domID: String(index + 1) }]))
  for (const detail of readDetails(details, formNo).filter(isChanged)) {
    const id = detail.attributes.dbID || `new ${detail.domID}`
    if (isDeleted(detail)) taken.delete(id)
    else {
      const sent = toRow(detail)
      taken.set(id, { row: fillIn(form, taken.get(id)?.row ?? startRow(visitor, form, sent), sent), domID: detail.domID })
    }
  }
  return [...taken.values()].map(({ row, domID }) => ({ row: derive(visitor, form, row), domID }))
}

const rowsOf = (record: Taken[][]): Row[][] => record.map((rows) => rows.map(({ row }) => row))

/**
 * The lines with which a record begins, where its user has never got them: he has begun it without a network. Whoever has got them may have
 * deleted them.
 */
function missingLines(object: BusinessObject, { visitor }: Asked, editor: string, formNo: number): Taken[] {
  const form = object.forms[formNo - 1]!
  if (visitor.wizards.has(editor) || visitor.filled.has(`${editor} ${formNo}`)) return []
  return (form.initial ?? []).map((given, index) => ({ row: blankRow(visitor, form, given), domID: `initial ${index + 1}` }))
}

/** The whole record as it would be booked. */
function takeRecord(object: BusinessObject, asked: Asked, editor: string, key: string): Taken[][] {
  const { visitor, values } = asked
  const before = key ? (recordsFor(visitor, object.code).whole(key) ?? []) : []
  const record = object.forms.map(({ scrFlag }, index) => {
    const taken = takeForm(visitor, object, index + 1, before[index] ?? [], key, values.CHG_STR ?? '')
    const isWhole = key || (scrFlag === 'F' && taken.length)
    return isWhole ? taken : [...missingLines(object, asked, editor, index + 1), ...taken]
  })
  for (const header of record[0]!) header.row = derive(visitor, object.forms[0]!, header.row, rowsOf(record))
  return record
}

function objectionsToRecord(visitor: Visitor, object: BusinessObject, record: Taken[][]): NamedError[] {
  const { forms, mandatoryForms } = object
  const empty = readList(mandatoryForms ?? '1').filter((form) => !record[Number(form) - 1]?.length)
  const missing = empty.map((form): NamedError => ({ type: 'E', description: `"${forms[Number(form) - 1]?.title}" is empty.` }))
  const objections = record.flatMap((rows, index) => {
    // Where there is a Finish, the record may have been sent from there.
    const canFinish = forms[index]!.buttons?.includes('Finish')
    const isLeft = !canFinish && !isSubForm(object, index + 1) && formAfter(object, index + 1) > 0
    // Who has gone on to another form has confirmed what he could change in this one.
    const isConfirmed = ({ type, field }: NamedError): boolean => type === 'W' && field !== undefined && isLeft
    const told = (row: Row): NamedError[] => [
      ...misplaced(object, index + 1, row, rowsOf(record)),
      ...objectionsTo(visitor, forms[index]!, row).filter((one) => !isConfirmed(one)),
      ...objectionsToTaxes(visitor, forms[index]!, row),
    ]
    return rows.flatMap(({ row, domID }) => told(row).map((one) => ({ ...one, form: String(index + 1), domID })))
  })
  return [...missing, ...objections]
}

/** Puts a record among the others. Its lines are numbered anew, and a new one gets its key. */
function store(visitor: Visitor, object: BusinessObject, key: string, record: Row[][]): Row[][] {
  const { code, forms } = object
  const records = recordsFor(visitor, code)
  const isKept = (form: number): boolean => form === 0 && key !== ''
  const anew = record.map((rows, form) =>
    rows.map((row, index) => (isKept(form) ? row : numbered(visitor, forms[form]!, row, form ? index : records.entered))),
  )
  const stored = anew.map((rows, form) => rows.map((row) => follow(object, form + 1, row, record, anew)))
  if (key) records.change(stored)
  else records.enter(stored)
  return stored
}

/** Without a word about rights everything is allowed; a process is for all who may open it. */
function isAllowed({ rights = '*', type }: BusinessObject, isNew: boolean): boolean {
  return type === 'P' || (isNew ? /[*AI]/ : /[*AE]/).test(rights)
}

/** Books what an editor has sent, or says why not. */
function book(object: BusinessObject, asked: Asked, session: Session): string {
  const { visitor, values } = asked
  const { EDIT_FLAG, PK_VALUES = '', CHG_STR = '' } = values
  const before = EDIT_FLAG === 'A' ? '' : PK_VALUES.replace(/:$/, '')
  if (before && !recordsFor(visitor, object.code).find(before)) return errorReply.named('E', `There is no record "${before}" any more.`)
  if (!isAllowed(object, !before))
    return errorReply.named('E', `You have no right to ${before ? 'change' : 'add'} records of "${object.title}".`)
  const sent = takeRecord(object, asked, editorOf(object, asked, session), before)
  const objections = objectionsToRecord(visitor, object, sent)
  const mistakes = objections.filter(({ type }) => type === 'E')
  const isForced = textOf(readXml(CHG_STR)!, 'forcedSave') === 'true'
  if (mistakes.length) return writeFormRows([], writeErrors(mistakes))
  const warning = objections.length ? writeErrors(objections) : ''
  // A process does its work all the same, and says so beside the warning.
  if (warning && !isForced && object.type !== 'P') return writeFormRows([], warning)

  const record = store(visitor, object, before, rowsOf(sent))
  const [header = {}] = record[0]!
  const key = recordsFor(visitor, object.code).company.keyOf(header)
  visitor.bookings.push({ object: object.code, key, row: header, by: sentBy(session) })
  const { post } = object
  if (post) colleaguesOf(visitor).write({ group: header[post.group] ?? '', user: session.user, message: header[post.text] ?? '' })
  const message = writeFinishMessage(writeFormRows(toDetails(visitor, object, record, key)))
  // The reply leaves first.
  if (!visitor.holdsSummaries) setTimeout(() => push(visitor, session.user.code, message), 100)
  return writeBooked(key, isForced ? '' : warning)
}

/** One editor, one transaction: whoever hasn't heard the reply and asks again gets the same one. */
function finish(object: BusinessObject, asked: Asked, session: Session): string {
  const { booked, wizards } = asked.visitor
  const editor = editorOf(object, asked, session)
  if (isWizard(object) && !wizards.has(editor)) return errorReply.named('E', 'This wizard has not begun.')
  const isByPage = wizards.has(editor) && asked.values.CHG_STR === undefined
  const whole = isByPage ? { ...asked, values: gatherPages(object, asked, editor) } : asked
  const reply = booked.get(editor) ?? book(object, whole, session)
  if (textOf(readXml(reply)!, 'prv_tran_id')) booked.set(editor, reply)
  return reply
}

export const booking: SessionAnswers = { 'RIAWizardHandlerServlet finish': about(finish) }
