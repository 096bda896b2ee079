import { isOnline } from '../../../bridges/phone/network.ts'
import { answerKey, type SurveyRecord, surveyName, surveyPage, surveyWith } from '../../../wire/surveys/surveys.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { newEditorId } from '../../objects/record/newEditorId.ts'
import { takeStored } from '../../offline/opened/mayChange.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { waitingAnswers } from '../../offline/queue/queue.ts'
import { text } from '../texts.ts'
import { SurveyPage } from './SurveyPage.ts'
import { type Answered, edit, saveSurvey } from './saveSurvey.ts'
import { dateKey, findUnsent, forgetSurvey, pageKey, resultKey } from './storedSurvey.ts'

/** The markup of a survey, from the phone or from the server. Nothing: it can't be had, and the user knows why. */
async function loadPage(object: string, survey: SurveyRecord): Promise<string | undefined> {
  const keep = pageKey(survey)
  if (!isOnline() && !(await ZynStorage.getItem(keep))) return void (await ZynAlert.showAlert(text.surveyNotHere))
  const date = survey.last_status_date.trim()
  // Answered on another device since: Save would replace those answers by what this phone has kept. Only a date with its time stands for one answer.
  if (!(/\d:\d/.test(date) && date === (await ZynStorage.getItem(dateKey(survey))))) ZynStorage.setOutdated(keep)
  const answer = await ask(surveyPage, { object, employee: session.user.empCode, survey }, { gates: true, keep })
  if (answer.kind === 'reply' && !answer.stored) await ZynStorage.setItem(dateKey(survey), date)
  if (answer.kind === 'reply') return answer.reply
  if ('message' in answer) await ZynAlert.showAlert(`RequestException - [${answer.message}]`)
  return undefined
}

/** Answers that were sent in vain, as it seemed, may have arrived: then the server's own page has them. */
async function forgetSent(survey: SurveyRecord): Promise<void> {
  if (await ZynStorage.getItem(resultKey(survey))) await forgetSurvey(survey)
}

/** Opens a survey to be answered; by `stored` the answers that wait on this phone, to be corrected. */
export async function openSurveyPage(
  from: WallToWallPanel | undefined,
  object: MenuEntry,
  what: { survey: SurveyRecord } | { stored: string },
): Promise<SurveyPage | undefined> {
  const stored = 'stored' in what ? await takeStored(what.stored) : undefined
  if ('stored' in what && !stored) return undefined
  const editing = stored && edit(stored.id)
  const survey = 'survey' in what ? what.survey : (stored!.survey ?? surveyWith({ survey_id: stored!.key }))
  // Those that wait for another site are sent from there alone, but Save takes them out for newer ones here.
  const elsewhere = stored ? undefined : waitingAnswers(offlineStore.queue, currentOwner(), object.name, answerKey(survey)).at(-1)
  const unsent = stored ? '' : (elsewhere?.finish.details ?? (await findUnsent(survey)))
  const markup = await loadPage(object.name, survey)
  if (!markup) {
    editing?.abort()
    return undefined
  }
  // Older ones would stand over what the server has.
  if (!stored && !unsent) await ZynStorage.removeItem(resultKey(survey))
  const page: SurveyPage = new SurveyPage(from, {
    object,
    title: surveyName(survey),
    word: 'getSurveyDataXML',
    save: (answers) => saveSurvey(answered, answers),
    dropped: () => (stored ? undefined : forgetSent(survey)),
  })
  const answered: Answered = { object, survey, editing, editorId: stored?.finish.editorId ?? newEditorId(), left: page.left }
  page.left.addEventListener('abort', () => answered.editing?.abort())
  page.show(markup, stored?.finish.details ?? unsent)
  return page
}
