/*
 * Answers the requests around a report: the description of its criteria, their lookups, what
 * follows from a change, the check, the status and the print. The criteria are columns of the
 * report's first form, and their values arrive as plain request values. Check, status and print
 * all pass the same gate, which builds a row of criteria and stops at objections. A print counts
 * the figures for that row, writes a PDF and leaves it with the visitor under the id it returns.
 */
import { randomUUID } from 'node:crypto'
import { writeDate } from '../../../kit/texts/dates.ts'
import { readXml, textOf } from '../../../kit/texts/xml.ts'
import { writeOptions } from '../../../wire/details/formMetadata.ts'
import { makeDocument, writeDocuments } from '../../../wire/documents/documentXml.ts'
import { writeCriteriaDescription } from '../../../wire/printing/criteria.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { days } from '../businessData.ts'
import type { BusinessObject, Column } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply, writeErrors } from '../errors.ts'
import { countFigures } from '../figures/countFigures.ts'
import { boundNames, inWords } from '../lookups/choices.ts'
import { sendChoices } from '../lookups/lookups.ts'
import { changeItem } from '../records/editing.ts'
import type { Row } from '../records/recipes.ts'
import { initialValue, objectionsTo } from '../records/rules.ts'
import { writePdf } from './writePdf.ts'

/**
 * Key columns are left out, so they are neither described, checked nor printed as criteria.
 */
const criteriaOf = ({ forms }: BusinessObject): Column[] => forms[0]!.columns.filter(({ key }) => !key)

const describe = (report: BusinessObject): string =>
  writeCriteriaDescription(
    criteriaOf(report).map((column) => {
      const { name, label = '', type = '', editStyle = '', format = '', length = '', precision = '', required = '', options = {} } = column
      const { protect = '', visible = '', multiValue = '' } = column
      // Options map the kept value to the shown one, while writeOptions gets the pairs the other
      // way round.
      const values = writeOptions(Object.entries(options).map(([kept, shown]) => [shown, kept]))
      const looks = { argType: type, displayType: editStyle, textBoxStyle: format, length, precision, required, protect, visible }
      return { name, label, ...looks, multiValue, values, initial: initialValue(column) }
    }),
  )

/** The lookups of criteria name no values on which they depend: those are found in the entry. */
function sendValues(report: BusinessObject, asked: Asked): string {
  const column = criteriaOf(report).find(({ name }) => name === asked.values.FIELD_NAME)
  // Names the values a lookup depends on, joined by commas. For an unknown field it is undefined,
  // which also overrides whatever the request sent.
  return sendChoices(report, { ...asked, values: { ...asked.values, SQL_INPUT: column && boundNames(column).join(',') } })
}

/** What follows from a criterion that has changed; at first from all that the form begins with. */
function changeCriteria(report: BusinessObject, asked: Asked): string {
  const { DETAIL_DOM, TRANS_DOM = '', FIELD_NAME } = asked.values
  const header = readXml(TRANS_DOM)
  // If the request names a field and its header can be read, both must agree on the column.
  // Without a readable header this check is passed over.
  if (FIELD_NAME !== undefined && header && textOf(header, 'focusedColumn') !== FIELD_NAME) return errorReply.brokenData()
  // The first request names no field, so the first criterion stands in; a report without criteria
  // gets an empty answer.
  const field = FIELD_NAME ?? criteriaOf(report)[0]?.name
  // The values are replaced, not extended: changeItem sees only these three, with the criteria as
  // the detail of form 1.
  return field ? changeItem(report, { ...asked, values: { FORM_NO: '1', FIELD_NAME: field, DETAIL_XML: DETAIL_DOM } }) : ''
}

/** Answers for criteria against which nothing speaks, or says what does. */
const whenValid =
  (answer: (report: BusinessObject, row: Row, asked: Asked) => string) =>
  (report: BusinessObject, asked: Asked): string => {
    const { visitor, values } = asked
    // Criteria missing from the request become empty texts, so that rules see them as unfilled.
    const row = Object.fromEntries(criteriaOf(report).map(({ name }) => [name, values[name] ?? '']))
    const objections = objectionsTo(visitor, report.forms[0]!, row, criteriaOf(report))
    // Errors of type E always count. Other objections count until the request comes with
    // forcedSave "true"; if they were the only ones, the answer then goes ahead.
    const counted = objections.filter(({ type }) => type === 'E' || values.forcedSave !== 'true')
    return counted.length ? writeErrors(counted) : answer(report, row, asked)
  }

function findStatus({ report }: BusinessObject, row: Row): string {
  const { by = '', says = {} } = report?.status ?? {}
  // Falls back to S when the report has no status, when the criterion is empty or when its value
  // isn't listed.
  return says[row[by] ?? ''] ?? 'S'
}

/** The figures for the criteria, below what they are about. */
function print(object: BusinessObject, row: Row, { visitor }: Asked): string {
  const { figures = {}, columns = {}, least = {}, sortedBy = '' } = object.report ?? {}
  // An empty criterion has to fall back to the report's own order too, hence || and not ??.
  const order = row[sortedBy] || figures.order
  // The order comes after the spread so that it wins. Every filled "least" criterion must hold:
  // with 100 asked for, a figure of 80 is dropped, and so is one that is no number. An empty
  // criterion drops nothing.
  const found = countFigures({ code: object.code, ...figures, order }, visitor, row).filter((one) =>
    Object.entries(least).every(([criterion, value]) => !row[criterion] || Number(one[value]) >= Number(row[criterion])),
  )
  const asked = criteriaOf(object).filter(({ name, label }) => label && row[name])
  // Captions and cells both follow the order of the keys in columns, which keeps them below each
  // other.
  const content = writePdf([
    { cells: [object.title], isBold: true },
    ...asked.map((column) => ({ cells: [column.label!, inWords(column, row[column.name]!)] })),
    { cells: [''] },
    { cells: Object.values(columns), isBold: true },
    ...found.map((one) => ({ cells: Object.keys(columns).map((name) => String(one[name] ?? '')) })),
  ])
  // Each print has an id of its own, so a new one doesn't replace an earlier file of the same
  // visitor.
  const id = `REPORT-${randomUUID()}`
  visitor.files.set(id, { content, type: 'application/pdf' })
  const createdAt = writeDate(new Date(), `${days.format} HH:mm:ss`)
  return writeDocuments([makeDocument({ id, name: `${object.title}.pdf`, type: 'pdf', createdAt })])
}

/**
 * Status and print run the check again themselves and don't depend on an earlier VALIDATE_DATA,
 * which answers with an empty text when nothing speaks against the criteria.
 */
export const reports: SessionAnswers = {
  'WebWXPRequestHandlerServlet XSD_METADATA': about(describe),
  'WebWXPRequestHandlerServlet OBJ_POPHELP': about(sendValues),
  'WebWXPStatelessItemChangeServlet post_item_change': about(changeCriteria),
  'WebWXPRequestHandlerServlet VALIDATE_DATA': about(whenValid(() => '')),
  'WebWXPRequestHandlerServlet GET_PRINT_STATUS': about(whenValid(findStatus)),
  'WebWXPRequestHandlerServlet PRINT_REPORT': about(whenValid(print)),
}
