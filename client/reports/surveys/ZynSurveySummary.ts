/*
 * Leads from a list of surveys to a summary about one person: choose a survey, choose whom to
 * assess, fetch the drawn questions, and answer them in a SurveyPage opened over the list. A
 * Subject carries survey, person and period along that path and is replaced when the user turns to
 * another period. Each step needs the network, so only the list itself is kept on the phone for
 * later. After saving, the path either starts again with the people of the same survey or ends at
 * the list.
 */
import { html } from 'lit'
import calendarRange from 'lucide-static/icons/calendar-range.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { shared } from '../../../kit/shared.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { describePopup } from '../../../wire/lookups/PophelpDescriptor.ts'
import { confirmed } from '../../../wire/surveys/answers.ts'
import { type Assessed, assesseeInfo, assesseeList, submitSummary } from '../../../wire/surveys/assessment.ts'
import { type SurveyRecord, surveyList } from '../../../wire/surveys/surveys.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import type { Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { text as frame } from '../../core/texts.ts'
import { openPopHelp } from '../../objects/lookup/openPopHelp.ts'
import { text } from '../texts.ts'
import { callJSFunction } from './callJSFunction.ts'
import { drawNoSurveys, drawSurvey } from './drawSurveys.ts'
import { periodsOf, showOptionPopupPanel } from './periods.ts'
import { SurveyListPage } from './SurveyListPage.ts'
import { SurveyPage } from './SurveyPage.ts'
import { submitAnswers } from './submitAnswers.ts'

/** By which survey, whom and for which period its user assesses. */
type Subject = Pick<Assessed, 'survey' | 'code' | 'name' | 'from' | 'until'>

/**
 * One place for each object, so a later write replaces the earlier one: "emp_survey_summary" gives
 * "PRV_FORM_DATA-emp_survey_summary".
 */
const enteredKey = (object: string): string => `PRV_FORM_DATA-${object}`

/** The surveys by which the user assesses his people. */
class ZynSurveySummary extends SurveyListPage<SurveyRecord> {
  protected askFor(manner: Manner): Promise<Answer<SurveyRecord[]>> {
    // The user's number is part of the key, so that two users of one phone don't get each other's
    // list.
    const keep = `SURVEY_SUMMARY_DETAIL_${this.object.name}_${session.user.userID}`
    return ask(surveyList, { object: this.object.name, employee: session.user.empCode }, { ...manner, keep })
  }

  protected drawRows(surveys: readonly SurveyRecord[]): Content {
    return surveys.length ? this.displayOnDemandSurveyList(surveys) : drawNoSurveys
  }

  displayOnDemandSurveyList = (surveys: readonly SurveyRecord[]): Content => {
    // Without a network every survey gets the same mark, since people and questions are fetched
    // anew each time. The rows still react to a press, which getAssesseeList then answers with a
    // message.
    const standing = isOnline() ? {} : { isAway: true, note: text.assessingNeedsNetwork }
    return html`<div class="list">${surveys.map((survey) => drawSurvey(survey, () => void this.getAssesseeList(survey), standing))}</div>`
  }

  getAssesseeList = shared(async (survey: SurveyRecord): Promise<void> => {
    if (!isOnline()) return ZynAlert.showAlert(frame.needsNetwork)
    await ZynStorage.setItem(enteredKey('emp_survey_summary'), '')
    const answer = await ask(assesseeList, { object: this.object.name, survey }, { gates: true, signal: this.left })
    if (answer.kind === 'reply') return this.displayAssessee(survey, answer.reply)
    // Some outcomes carry no message; these end here without a word, and the list stays as it was.
    if ('message' in answer) await ZynAlert.showAlert(`getAssesseeListException - [${answer.message}]`)
  })

  async displayAssessee(survey: SurveyRecord, rows: readonly LookupRow[]): Promise<void> {
    // The code stands beside the name, too: two people may be called alike.
    const POPHELP_COLS = [...new Set(rows.flatMap((row) => Object.keys(row)))].join(',')
    // The columns come from all rows, as one row may lack what another has: rows with
    // code,firstname and code,grade give "code,firstname,grade".
    const descriptor = describePopup({ FIELD_NAME: 'code', THUMB_ALT_COL: 'firstname', THUMB_IMAGE_COL: 'code', POPHELP_COLS })
    const lookup = { rows, object: this.object.name, form: 1, field: 'code', descriptor, entry: '', editorId: '' }
    const choice = await openPopHelp(lookup, { title: text.assessWhom, current: '', until: this.left })
    const [chosen] = choice?.chosen ?? []
    // Closing the choice without picking anyone leaves nothing chosen, and the user is back at the
    // list.
    if (!chosen) return
    const { code = '', firstname: name = '' } = chosen
    // It starts with the period of the survey that was pressed; another one can be picked on the
    // page.
    const subject = { survey, code, name, from: survey.templ_eff_from, until: survey.templ_valid_upto }
    const markup = await this.getAssesseeInfo(subject)
    // The list may have been left while the questions were on their way; a page opened now would
    // come up over something else.
    if (markup && !this.left.aborted) this.#openSummary(subject, markup)
  }

  async getAssesseeInfo(subject: Subject): Promise<string | undefined> {
    const about = { ...subject, object: this.object.name, employee: session.user.empCode }
    const answer = await ask(assesseeInfo, about, { gates: true, signal: this.left })
    if (answer.kind === 'reply') return answer.reply
    if ('message' in answer) await ZynAlert.showAlert(`RequestException - [${answer.message}]`)
    return undefined
  }

  #openSummary(first: Subject, markup: string): void {
    // Changes with each period that is turned to. The handlers below read it when they run, so
    // they work with the period in sight and not with the first one.
    let subject = first
    const { name } = this.object
    const choosePeriod = async ({ currentTarget }: Event): Promise<void> => {
      // What has been entered is read before the period changes, while the old markup is still in
      // place. Only XML is stored; any other text from the page function is passed over here.
      const entered = callJSFunction('getFormDataXML')
      if (entered.includes('<?xml')) await ZynStorage.setItem(enteredKey(name), entered)
      const period = await showOptionPopupPanel(currentTarget as Element, periodsOf(this.rows, subject.survey), subject, page.left)
      // The period overwrites its own fields of the subject, and the person stays. Without a
      // choice, or if the questions don't come, the page keeps its present period and answers.
      const other = period && { ...subject, ...period }
      const found = other && (await this.getAssesseeInfo(other))
      if (!found) return
      // Set only once the new questions are there, so that subject and page don't tell of
      // different periods.
      subject = other
      page.turnTo(found)
    }
    // choosePeriod uses this constant before its declaration, which works because it runs on a
    // press, long after the assignment.
    const page = new SurveyPage(this, {
      object: this.object,
      title: text.coachingSummary,
      word: 'getSummarySurveyDataXML',
      aside: html`<button class="button" aria-label=${text.otherPeriods} @click=${choosePeriod}>${icon(calendarRange)}</button>`,
      save: (answers) => this.#save(answers),
      saved: () => this.#goOn(subject.survey),
    })
    page.show(markup)
    page.enter()
  }

  async #save(answers: string): Promise<boolean> {
    if (!isOnline()) {
      await ZynAlert.showAlert(frame.needsNetwork)
      return false
    }
    // The first try sends the answers as they are; the forced one, after the user has confirmed a
    // warning, sends them as changed by confirmed().
    const send = (isForced: boolean) =>
      ask(submitSummary, { object: this.object.name, xml: isForced ? confirmed(answers) : answers }, { busy: text.savingAnswers })
    // Any end but "saved" gives false, and SurveyPage then stays open with the answers in it.
    return (await submitAnswers(send)) === 'saved'
  }

  async #goOn(survey: SurveyRecord): Promise<void> {
    const isMore = await ZynAlert.confirm(`${text.answersSaved}\n${text.assessMore}`, text.assessAnother, text.backToList)
    // The list comes back into sight whatever the user has chosen, so that the next choice of a
    // person opens over it and not over the finished summary.
    this.enter()
    if (isMore) await this.getAssesseeList(survey)
  }
}

export const open = (from: WallToWallPanel | undefined, { object }: Screens['assessment']): WallToWallPanel =>
  new ZynSurveySummary(object.title, from, object)
