import { confirmed } from '../../../wire/surveys/answers.ts'
import { submitSurvey, surveyWith } from '../../../wire/surveys/surveys.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { isOf } from '../../offline/queue/queue.ts'
import type { Replay } from '../../offline/sending/replays.ts'
import { forgetSurvey } from './storedSurvey.ts'

/** Sends a survey that was answered without a network. Entries of an older version know no more of it than its id. */
export const replaySurvey: Replay = async (entry, busy) => {
  const { finish, key, position } = entry
  const { survey = surveyWith({ survey_id: key }) } = entry
  const xml = `<?xml version='1.0' encoding='UTF-8'?>${finish.details}`
  const { empCode: employee, userID: user } = session.user
  const about = { object: finish.object, employee, user, survey, xml: finish.forced ? confirmed(xml) : xml }
  const answer = await ask(submitSurvey, about, { online: true, busy, unattended: true, position })
  // The phone may be in other hands by now.
  if (answer.kind !== 'reply') return answer
  if (isOf(entry, currentOwner())) await forgetSurvey(survey)
  return { ...answer, reply: { kind: 'booked', transaction: key, key } }
}
