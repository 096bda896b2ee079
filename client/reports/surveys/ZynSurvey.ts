import { html } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { shared } from '../../../kit/shared.ts'
import { within } from '../../../kit/within.ts'
import { answerKey, type SurveyRecord, surveyList } from '../../../wire/surveys/surveys.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import type { MenuEntry, Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { text as frame } from '../../core/texts.ts'
import { drawWaitingEntries, followWaitingEntries } from '../../feeds/menus/waitingEntries.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { findByKey } from '../../offline/queue/queue.ts'
import type { StoredTransaction } from '../../offline/queue/StoredTransaction.ts'
import { text } from '../texts.ts'
import { drawNoSurveys, drawSurvey, type Standing } from './drawSurveys.ts'
import { openSurveyPage } from './openSurveyPage.ts'
import { SurveyListPage } from './SurveyListPage.ts'
import { findUnsent, pageKey } from './storedSurvey.ts'

/** By then the kept page opens without an answer. */
const longestLook = 3_000

/** The surveys that the user may answer. */
class ZynSurvey extends SurveyListPage<SurveyRecord> {
  /** The surveys that can be answered without a network, for their pages are on this phone. */
  #here = new Set<SurveyRecord>()
  /** The numbers of those whose answers were killed on their way to the server. */
  #unsent = new Set<string>()
  #renewing?: Promise<void>

  constructor(from: WallToWallPanel | undefined, object: MenuEntry) {
    super(text.surveys, from, object)
    followWaitingEntries(this)
  }

  protected async askFor(manner: Manner): Promise<Answer<SurveyRecord[]>> {
    const keep = `SURVEY_DETAIL_${this.object.name}_${session.user.userID}`
    const answer = await ask(surveyList, { object: this.object.name, employee: session.user.empCode }, { ...manner, keep })
    if (answer.kind !== 'reply') return answer
    const unsent = await Promise.all(answer.reply.map(findUnsent))
    this.#unsent = new Set(answer.reply.filter((_, place) => unsent[place]).map(({ survey_id }) => survey_id))
    if (!isOnline()) for (const survey of answer.reply) if (await ZynStorage.getItem(pageKey(survey))) this.#here.add(survey)
    return answer
  }

  /** What is on its way already serves whoever asks anew. */
  protected override load(fresh = false): Promise<void> {
    if (!fresh) return super.load()
    this.#renewing ??= super.load(true).finally(() => {
      this.#renewing = undefined
    })
    return this.#renewing
  }

  protected drawRows(surveys: readonly SurveyRecord[]): Content {
    const banner = drawWaitingEntries(() => this, this.object.name)
    return html`${banner}${surveys.length ? this.displayOnDemandSurveyList(surveys) : drawNoSurveys}`
  }

  displayOnDemandSurveyList = (surveys: readonly SurveyRecord[]): Content =>
    html`<div class="list">${surveys.map((survey) => drawSurvey(survey, () => void this.getOnDemandSurveyDtl(survey), this.#standingOf(survey)))}</div>`

  /** Who has answered it already without a network corrects that answer. */
  getOnDemandSurveyDtl = shared(async (survey: SurveyRecord): Promise<void> => {
    const waiting = this.#waiting(survey)
    const page = await openSurveyPage(this, this.object, waiting ? { stored: waiting.id } : { survey: await this.#asItIsNow(survey) })
    // A page that nobody sees would keep its entry from being sent.
    if (this.left.aborted) page?.leave()
    else page?.enter()
  })

  /**
   * The list may be older than the answers that were given on another device since. By the date of these the phone knows whether the page that it
   * has kept is of before them: Save would then replace them.
   */
  async #asItIsNow(survey: SurveyRecord): Promise<SurveyRecord> {
    if (!isOnline() || !(await ZynStorage.getItem(pageKey(survey)))) return survey
    await busy(frame.loading, () => within(longestLook, this.load(true)).catch(() => {}))
    return this.rows.find(({ survey_id }) => survey_id === survey.survey_id) ?? survey
  }

  #waiting = (survey: SurveyRecord): StoredTransaction | undefined =>
    findByKey(offlineStore.queue, currentOwner(), this.object.name, answerKey(survey))

  #standingOf(survey: SurveyRecord): Standing {
    const waiting = this.#waiting(survey)
    if (waiting?.state.kind === 'refused')
      return {
        mark: html`<span class="mark solid bad">${icon(circleAlert)}</span>`,
        note: html`<em class="bad">${waiting.state.message}</em>`,
      }
    if (waiting || this.#unsent.has(survey.survey_id))
      return {
        mark: html`<span class="mark unsent">${icon(cloudOff)}</span>`,
        note: html`<em class="unsent">${waiting ? text.answerWaits : text.answerNotSent}</em>`,
      }
    return isOnline() || this.#here.has(survey) ? {} : { isAway: true, note: text.notOnPhone }
  }
}

export async function open(
  from: WallToWallPanel | undefined,
  { object, stored }: Screens['surveys'],
): Promise<WallToWallPanel | undefined> {
  await offlineStore.load()
  return stored ? openSurveyPage(from, object, { stored }) : new ZynSurvey(from, object)
}
