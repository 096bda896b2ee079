/*
 * Answers a browser's requests about surveys, assessments and agreements from the company's data
 * and from what that browser has sent. The handlers at the end find a survey by its code, look for
 * earlier answers and hand both to the drawing functions. Sent answers go through `submit`, which
 * checks them, stores their XML and adds a booking. Surveys, assessments and agreements share the
 * map `visitor.surveyAnswers` and are told apart only by their keys, so whoever reads there must
 * build a key exactly as it was built for writing.
 */
import { existsSync } from 'node:fs'
import { writeDate } from '../../../kit/texts/dates.ts'
import { readXml, textOf } from '../../../kit/texts/xml.ts'
import { writeLookup } from '../../../wire/lookups/lookup.ts'
import { type Answers, readAnswers } from '../../../wire/surveys/answers.ts'
import { surveyWith, writeSurveyList } from '../../../wire/surveys/surveys.ts'
import { getOnDemandSurveyTrackingList, trackingWith, writeTrackingList } from '../../../wire/surveys/tracking.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { days, recordsFor } from '../businessData.ts'
import { errorReply } from '../errors.ts'
import { company, companyFolder } from '../readCompany.ts'
import { type Session, sentBy, type Visitor } from '../visitors.ts'
import { drawSummary, drawSurvey, type Person } from './drawSurvey.ts'
import type { OwnSurvey } from './surveyData.ts'

const { surveys, answered = [], agreed } = company.surveys
/**
 * Periods are compared as text, so days from the company's data must be written this way first.
 */
const dateOf = (day: string): string => days.write(days.read(day))
const find = (code = ''): OwnSurvey | undefined => surveys.find((one) => one.code === code)
const unknown = (): string => errorReply.named('E', 'There is no such survey any more.')

const writeList = ({ visitor, values: { OBJ_NAME = '' } }: Asked, { user }: Session): string =>
  writeSurveyList(
    surveys
      .filter(({ object }) => object === OBJ_NAME)
      .map(({ code, template, title = '', description = '', from, until }) =>
        surveyWith({
          survey_id: code,
          survey_template: template,
          survey_type: 'O',
          survey_templ_sh_descr: title,
          survey_templ_descr: description,
          templ_eff_from: dateOf(from),
          templ_valid_upto: dateOf(until),
          last_status_date: visitor.surveyAnswers.get(keyOf(code, user.employee))?.at ?? '',
          format_xsl: 'survey.xsl',
          tran_id_form: `T-${code}`,
        }),
      ),
  )

/** One answer for each survey and employee; of an assessment, whichever survey of its template it came by, one for each person and period. */
const keyOf = (survey: string, ...whose: string[]): string => [survey, ...whose].join(' ')

/**
 * Gives undefined if nothing was sent under this key, so that a caller can fall back on other
 * answers.
 */
function answersBefore({ surveyAnswers }: Visitor, key: string): Answers | undefined {
  const known = surveyAnswers.get(key)
  return known && readAnswers(known.xml)
}

/**
 * Part of an assessment's key. ASSESSEE_INFO builds it here, but SUBMIT_SUMMARY takes it
 * ready-made from the XML: answers are found again only if both spell it alike.
 */
const periodOf = (from: string, until: string): string => `${from} to ${until}`

/** What stands there from the start about somebody's work in a period. */
function answeredAtFirst({ template, questions }: OwnSurvey, person: string, period: string): Answers | undefined {
  const known = answered.find(
    (one) => one.template === template && one.employee === person && periodOf(dateOf(one.from), dateOf(one.until)) === period,
  )
  // Headings and questions without a scale drop out, so that results and scales share an index:
  // after heading, scale, heading, scale, `results[1]` belongs to `scales[1]`. There may not be
  // more results than scales.
  const scales = questions.flatMap(({ scale }) => (scale ? [scale] : []))
  const fieldsOf = (result: number, index: number): Answers['rows'][0]['fields'] => {
    // The second number of a scale counts as 100%: a result of 4 on the scale [1, 5] gives 100 * 4
    // / 5, written "80.0%".
    const share = `${((100 * result) / scales[index]![1]!).toFixed(1)}%`
    return Object.entries({ result: String(result), result_pers: share, chart: share })
  }
  return (
    known && {
      contexts: [],
      rows: known.results.map((one, index) => ({ form: 2, domID: String(index + 1), fields: fieldsOf(one, index) })),
    }
  )
}

const keep = ({ surveyAnswers }: Visitor, key: string, xml: string): void =>
  void surveyAnswers.set(key, { xml, at: writeDate(new Date(), company.company.dateTimeFormat) })

/** Books answers, or says why not. Who sends the same again gets the same reply. */
function submit({ visitor, values: { XML_STR = '' } }: Asked, session: Session, survey: OwnSurvey, key: string): string {
  const root = readXml(XML_STR)
  if (!root) return errorReply.named('E', 'The answers could not be read.')
  // A refusal comes before the warning, so `forcedSave` can't get round it. After a warning
  // nothing is stored until the answers come again with `forcedSave`.
  if (survey.refuse) return errorReply.named('E', survey.refuse)
  if (survey.warn && textOf(root, 'forcedSave') !== 'true') return errorReply.named('W', survey.warn)
  // Only the last XML is compared: A, A books once, but A, B, A books three times.
  if (visitor.surveyAnswers.get(key)?.xml !== XML_STR) {
    const { contexts, rows } = readAnswers(XML_STR)
    // Flattens the rows into names of a single record: `result` in form 2, row "3" becomes
    // `Detail2.3.result`.
    const named = rows.flatMap(({ form, domID, fields }) => fields.map(([name, value]) => [`Detail${form}.${domID}.${name}`, value]))
    keep(visitor, key, XML_STR)
    visitor.bookings.push({ object: survey.object, key, row: Object.fromEntries([...contexts.flat(), ...named]), by: sentBy(session) })
  }
  return done
}

const employees = (visitor: Visitor) => recordsFor(visitor, 'employee').rows()

function personOf(visitor: Visitor, code: string): Person {
  const employee = employees(visitor).find((one) => one.emp_code === code)
  const user = company.users.find((one) => one.employee === code)
  // Pictures go by the code of the user, not of the employee, so an employee who is no user has
  // none.
  const file = user && `images/users/${user.code}.png`
  const hasPicture = file && existsSync(companyFolder + file)
  return { code, name: employee?.empname ?? code, picture: hasPicture ? `/vetra/resource/${file}` : undefined }
}

const rowsOf = (visitor: Visitor, column: string): Record<string, string>[] => {
  // Searches the fields of all surveys, as the request doesn't say which one it comes from. If
  // several share a name, the first with an object decides for all.
  const field = surveys.flatMap(({ about = [] }) => about).find(({ name, object }) => name === column && object)
  const { object = '', columns = [] } = field ?? {}
  const rows = object ? recordsFor(visitor, object).rows() : []
  return rows.map((row) => {
    const shown = Object.fromEntries(columns.map((name) => [name, row[name] ?? '']))
    // The first column serves as id and value: columns `a` and `b` with the row a = "1", b = "x"
    // give id "1", value "1", a "1", b "x". A column that is itself called `id` or `value` would
    // replace these, as `shown` comes last.
    const name = row[columns[0] ?? ''] ?? ''
    return { id: name, value: name, ...shown }
  })
}

/**
 * Keeps agreements apart from surveys in the shared map: agreement `A1` is stored under `agreed
 * A1`.
 */
const agreedKey = 'agreed '

export const surveyAnswers: SessionAnswers = {
  'ZynSurveyServlet SURVEY_LIST': writeList,
  'ZynSurveyServlet GETSURVEY': ({ visitor, values }, { user }) => {
    const survey = find(values.SURVEY_ID)
    return survey ? drawSurvey(survey, answersBefore(visitor, keyOf(survey.code, user.employee))) : unknown()
  },
  'ZynSurveyServlet SUBMIT': (asked, session) => {
    const survey = find(asked.values.SURVEY_ID)
    return survey ? submit(asked, session, survey, keyOf(survey.code, session.user.employee)) : unknown()
  },
  'ZynSurveyServlet ASSESSEE_LIST': ({ visitor, values }) => {
    // An unknown survey, or one without assessees, gives an empty list and no error.
    const { assessees = [] } = find(values.SURVEY_ID) ?? {}
    const people = employees(visitor).filter(({ emp_code = '' }) => assessees.includes(emp_code))
    return writeLookup(
      people.map(({ emp_code = '', empname = '', designation = '' }) => ({ code: emp_code, firstname: empname, designation })),
    )
  },
  'ZynSurveyServlet ASSESSEE_INFO': ({ visitor, values }) => {
    const { SURVEY_ID = '', ASSESEE_CODE = '', EFF_FROM = '', VALID_UPTO = '' } = values
    const survey = find(SURVEY_ID)
    if (!survey) return unknown()
    const period = periodOf(EFF_FROM, VALID_UPTO)
    // What was sent from this browser goes before what the company's data say. The key has the
    // template, not the survey's code, so another survey of the same template shows the same
    // answers.
    const answers = answersBefore(visitor, keyOf(survey.template, ASSESEE_CODE, period)) ?? answeredAtFirst(survey, ASSESEE_CODE, period)
    return drawSummary(survey, personOf(visitor, ASSESEE_CODE), period, answers)
  },
  'ZynSurveyServlet SUBMIT_SUMMARY': (asked, session) => {
    const xml = readXml(asked.values.XML_STR ?? '')
    // Unreadable XML gives '' for each name, so that the request ends as one for an unknown
    // survey. The parts of the key are decoded here, before ASSESSEE_INFO looks for them.
    const value = (name: string): string => unescape(xml ? textOf(xml, name) : '')
    const survey = find(value('survey_id'))
    return survey ? submit(asked, session, survey, keyOf(survey.template, value('assessee_code'), value('period'))) : unknown()
  },
  'ZynSurveyServlet GET_SUMMARY': ({ visitor }) =>
    writeTrackingList(
      agreed.map(({ code, text, employee, from, until, isDone }) =>
        trackingWith({
          apprsal_spec: code,
          descr: text,
          emp_code_eval: employee,
          assessee: personOf(visitor, employee).name,
          from_date: dateOf(from),
          to_date: dateOf(until),
          status: isDone || visitor.surveyAnswers.has(agreedKey + code) ? 'Y' : 'N',
        }),
      ),
    ),
  'ZynSurveyServlet SUBMIT_TRACK_STATUS': ({ visitor, values: { XML_STR = '' } }, session) => {
    const [record] = getOnDemandSurveyTrackingList(XML_STR)
    const known = agreed.find(({ code }) => code === record?.apprsal_spec)
    if (!record || !known) return errorReply.named('E', 'There is no such agreement any more.')
    if (known.refuse) return errorReply.named('E', known.refuse)
    // Has to be asked before `keep` sets the key, or nothing would ever be booked. Sending again
    // renews the stored XML and its time without a second booking.
    if (!visitor.surveyAnswers.has(agreedKey + known.code))
      visitor.bookings.push({ object: 'survey_tracking', key: known.code, row: record, by: sentBy(session) })
    keep(visitor, agreedKey + known.code, XML_STR)
    return done
  },
  PopupDataServlet: ({ visitor, values }) => JSON.stringify({ DETAILS: rowsOf(visitor, unescape(values.FIELDNAME ?? '')) }),
}
