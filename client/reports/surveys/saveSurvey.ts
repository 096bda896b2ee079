import { isOnline } from '../../../bridges/phone/network.ts'
import { waitFor } from '../../../kit/popups/busy.ts'
import { confirmed } from '../../../wire/surveys/answers.ts'
import { answerKey, type SurveyRecord, submitSurvey } from '../../../wire/surveys/surveys.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { goesOnAnyway, settleWarnings } from '../../core/requests/warnings.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { text as frame } from '../../core/texts.ts'
import { canWait } from '../../editor/requests/leaveToPhone.ts'
import { writeOfflineDataToFile } from '../../offline/entry/writeOfflineDataToFile.ts'
import { beginEditing } from '../../offline/opened/editing.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { idOf, waitingAnswers } from '../../offline/queue/queue.ts'
import { sendAtOnce } from '../../offline/sending/sendAtOnce.ts'
import { text } from '../texts.ts'
import { forgetSurvey, resultKey } from './storedSurvey.ts'
import { tellEnd } from './submitAnswers.ts'

/** A survey that is being answered. */
export interface Answered {
  object: MenuEntry
  survey: SurveyRecord
  editorId: string
  /** While it stands open here as an entry of the phone's own list, it isn't sent. */
  editing?: AbortController
  /** Ends with its page. */
  left: AbortSignal
}

/** While answers to the same survey wait on the phone new ones go there, too, also with a network: else the old ones would go up last. */
export const saveSurvey = async (answered: Answered, answers: string): Promise<boolean> =>
  (await isWaiting(answered)) || (canWait() && (await isAway())) ? keepSurvey(answered, answers) : submitSurveyData(answered, answers)

/** Another page may have kept them since this one was opened. */
async function isWaiting({ object, survey, editing }: Answered): Promise<boolean> {
  await offlineStore.refresh()
  return editing !== undefined || waitingAnswers(offlineStore.queue, currentOwner(), object.name, answerKey(survey)).length > 0
}

/** A poor network would have its user wait for an answer that doesn't come. */
const isAway = async (): Promise<boolean> => !isOnline() || (await waitFor(text.savingAnswers, findNetworkProblem)) === frame.poorNetwork

async function submitSurveyData(answered: Answered, answers: string): Promise<boolean> {
  const { object, survey } = answered
  await ZynStorage.setItem(resultKey(survey), answers)
  const { empCode: employee, userID: user } = session.user
  const about = { object: object.name, employee, user, survey }
  let isForced = false
  const answer = await settleWarnings((forced) => {
    isForced = forced
    return ask(submitSurvey, { ...about, xml: forced ? confirmed(answers) : answers }, { busy: text.savingAnswers })
  })
  const isLost = answer.kind === 'failed' && !answer.status && !isOnline()
  // The network has gone on the way: pressed once more, "Save" would keep them on the phone.
  if (isLost && canWait()) return keepSurvey(answered, answers, isForced)
  if ((await tellEnd(answer)) !== 'saved') return false
  await forgetSurvey(survey)
  await ZynAlert.showAlert(text.answersSaved)
  return true
}

async function keepSurvey(answered: Answered, answers: string, forced = false): Promise<boolean> {
  const { object, survey, editorId, left } = answered
  const details = answers.slice(answers.indexOf('<DocumentRoot>'))
  const finish = { object: object.name, form: 3, formType: '', editorId, mode: 'A', keys: '', details, forced } as const
  if (!(await writeOfflineDataToFile({ finish, objectType: 'S', title: object.title, survey }))) return false
  await ZynStorage.removeItem(resultKey(survey))
  answered.editing?.abort()
  const id = idOf(object.name, editorId)
  const end = await sendAtOnce(id)
  if (end?.kind === 'booked') await ZynAlert.showAlert(text.answersSaved)
  if (end?.kind !== 'refused' || left.aborted) return true
  // The survey still stands before its user, who corrects it here.
  answered.editing = edit(id)
  if (end.warning && (await goesOnAnyway(end.message))) return keepSurvey(answered, answers, true)
  if (!end.warning) await ZynAlert.showAlert(`Error : ${end.message}`)
  return false
}

/** Keeps an entry of the phone's own list from being sent, until what comes back is aborted. */
export function edit(id: string): AbortController {
  const editing = new AbortController()
  beginEditing(id, editing.signal)
  return editing
}
