import type { Exchange } from '../exchange.ts'
import { type LookupRow, lookupList } from '../lookups/lookup.ts'
import { submission, surveyServlet } from './submission.ts'
import { type SurveyAsked, surveyMarkup } from './surveys.ts'

/** Whom the user may assess by a survey: rows with a "code", a "firstname" and what else there is to say. */
export const assesseeList: Exchange<Pick<SurveyAsked, 'object' | 'survey'>, LookupRow[]> = {
  needs: 'proof',
  method: 'GET',
  path: surveyServlet,
  parameters: ({ object, survey }) => ({
    ACTION: 'ASSESSEE_LIST',
    OBJ_NAME: object,
    SURVEY_ID: survey.survey_id,
    dummyInt: String(Math.random()),
  }),
  read: lookupList.read,
}

export interface Assessed extends SurveyAsked {
  code: string
  name: string
  /** The period, in the server's format. */
  from: string
  until: string
}

/** What is known of a person's work in a period, as markup to be completed. */
export const assesseeInfo: Exchange<Assessed, string> = {
  needs: 'proof',
  method: 'GET',
  path: surveyServlet,
  parameters: ({ object, employee, survey, code, name, from, until }, { userCode }) => ({
    ACTION: 'ASSESSEE_INFO',
    OBJ_NAME: object,
    SURVEY_ID: survey.survey_id,
    SURVEY_TYPE: survey.survey_type,
    TRAN_ID_FORM: survey.tran_id_form,
    EMP_CODE: employee,
    USER_ID: userCode,
    FORMAT_XSL: 'Coaching_summary.xsl',
    ASSESEE: name,
    ASSESEE_CODE: code,
    EFF_FROM: from,
    VALID_UPTO: until,
    // The server would put it into the page, over the answers of that period: what has been entered is the client's to bring along.
    DETAIL_DOM: '',
    dummyInt: String(Math.random()),
  }),
  ...surveyMarkup,
}

/** Whom and what it is about stands in the summary itself. */
export const submitSummary = submission<{ object: string }>(({ object }) => ({ ACTION: 'SUBMIT_SUMMARY', OBJ_NAME: object }))
