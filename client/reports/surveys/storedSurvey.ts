import type { SurveyRecord } from '../../../wire/surveys/surveys.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

/** Under these keys the phone keeps the markup of a survey, when that was answered last, and answers that the server hasn't accepted yet. */
export const pageKey = ({ survey_id }: SurveyRecord): string => `SURVEY_DATA_${survey_id}`
export const dateKey = ({ survey_id }: SurveyRecord): string => `SURVEY_DATE_${survey_id}`
export const resultKey = ({ survey_id }: SurveyRecord): string => `SURVEY_RESULT_${survey_id}`

/** Answers that were never sent, or sent in vain; not where the survey has another date by now, for then the server has newer ones. */
export const findUnsent = async (survey: SurveyRecord): Promise<string> =>
  (await ZynStorage.getItem(dateKey(survey))) === survey.last_status_date.trim() ? ZynStorage.getItem(resultKey(survey)) : ''

/** The server has the answers: the next time its own page has them, too. */
export async function forgetSurvey(survey: SurveyRecord): Promise<void> {
  await ZynStorage.removeItem(pageKey(survey))
  await ZynStorage.removeItem(resultKey(survey))
}
