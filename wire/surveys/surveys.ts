import { writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, writeListXml } from '../xmlReply.ts'
import { readElements } from './readElements.ts'
import { submission, surveyServlet } from './submission.ts'

const surveyFields = [
  ...(['survey_id', 'survey_template', 'survey_type', 'survey_templ_descr', 'tran_id_form', 'create_date', 'user_id'] as const),
  ...(['last_status_date', 'templ_eff_from', 'templ_valid_upto', 'format_xsl', 'survey_templ_sh_descr', 'offline_id'] as const),
]

/** A survey that the user may answer. `survey_templ_sh_descr` is what it is called, `format_xsl` the server's sheet for its page. */
export type SurveyRecord = Record<(typeof surveyFields)[number], string>

/** A survey of which little is known. */
export const surveyWith = (known: Partial<SurveyRecord>): SurveyRecord =>
  ({ ...Object.fromEntries(surveyFields.map((field) => [field, ''])), ...known }) as SurveyRecord

/** What a survey is called: not every one has a short description. */
export const surveyName = ({ survey_templ_sh_descr, survey_templ_descr, survey_id }: SurveyRecord): string =>
  survey_templ_sh_descr.trim() || survey_templ_descr.trim() || survey_id

/** By this an answer is found again on the phone. */
export const answerKey = ({ offline_id, survey_id }: SurveyRecord): string => offline_id || survey_id

export const parseSurveyList = (text: string): SurveyRecord[] => readElements(text, 'survey', surveyFields)

export const writeSurveyList = (surveys: readonly SurveyRecord[]): string =>
  writeListXml(surveys.map((survey) => writeXml('survey', survey)))

interface Asking {
  object: string
  employee: string
}

/** The surveys that the user may answer, or by which he may assess somebody. */
export const surveyList: Exchange<Asking, SurveyRecord[]> = {
  needs: 'proof',
  method: 'GET',
  path: surveyServlet,
  parameters: ({ object, employee }, { userCode }) => ({
    ACTION: 'SURVEY_LIST',
    OBJ_NAME: object,
    EMP_CODE: employee,
    USER_ID: userCode,
    dummyInt: String(Math.random()),
  }),
  read: parseSurveyList,
  nothing: emptyList,
}

export interface SurveyAsked extends Asking {
  survey: SurveyRecord
}

/** A survey has fields for its answers, whatever is around them. A sign-in page has others. */
const isSurvey = (text: string): boolean =>
  new DOMParser().parseFromString(text, 'text/html').querySelector('[name^="Detail"], [name*="scope_context"]') !== null

/** It comes as markup or as a whole document. */
export const surveyMarkup: Pick<Exchange<never, string>, 'read' | 'isReply'> = {
  read(text) {
    if (!isSurvey(text)) throw new Error('No survey.')
    return text
  },
  isReply: isSurvey,
}

/** A survey as markup, with its fields and what has been answered before. */
export const surveyPage: Exchange<SurveyAsked, string> = {
  needs: 'proof',
  method: 'GET',
  path: surveyServlet,
  parameters: ({ object, employee, survey }, { userCode }) => ({
    ACTION: 'GETSURVEY',
    OBJ_NAME: object,
    SURVEY_ID: survey.survey_id,
    SURVEY_TYPE: survey.survey_type,
    // Here the server calls it so.
    TRAN_ID_FROM: survey.tran_id_form,
    EMP_CODE: employee,
    USER_ID: userCode,
    FORMAT_XSL: survey.format_xsl,
    dummyInt: String(Math.random()),
  }),
  ...surveyMarkup,
}

/** The server keeps one answer for each survey and employee: what is sent twice takes the place of the first. */
export const submitSurvey = submission<SurveyAsked & { user: string }>(({ object, employee, survey, user }) => ({
  ACTION: 'SUBMIT',
  ACCESSE_CODE: employee,
  EMP_CODE: employee,
  USER_ID: user,
  SURVEY_ID: survey.survey_id,
  SURVEY_TYPE: survey.survey_type,
  TRAN_ID_FORM: survey.tran_id_form,
  OBJ_NAME: object,
}))
