/*
 * Shows what was agreed with people, each entry with a switch that can be turned on once and not
 * off again. Photo and switch of a record are made once and put into each new drawing, while the
 * drawing sets the switch from the record's status and from #ticked. A press marks the record in
 * #ticked, sends it, asks for the list anew and then keeps or removes the mark. The XML text of a
 * record is its key throughout, because a reloaded list brings new objects.
 */
import { html } from 'lit'
import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { initialsOf, showPicture } from '../../../kit/popups/showPicture.ts'
import { profileImagePath } from '../../../wire/documents/profileImage.ts'
import { getEditorXMLFromMap, submitTracking, type TrackingRecord, trackingList } from '../../../wire/surveys/tracking.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import type { Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { OnOffSwitch } from '../../fields/widgets/OnOffSwitch.ts'
import { text } from '../texts.ts'
import { drawPeriod } from './drawSurveys.ts'
import { SurveyListPage } from './SurveyListPage.ts'
import { submitAnswers } from './submitAnswers.ts'

const nothingAgreed = html`<div class="row"><span><strong class="pkFeedStyle">${text.noData}</strong></span></div>`

/** What was agreed with people when they were assessed, to be ticked off. */
class ZynSurveyTracking extends SurveyListPage<TrackingRecord> {
  /** What a record has in its row: made once, for a picture is fetched anew each time. */
  readonly #parts = new Map<string, { photo: Element; flip: OnOffSwitch }>()
  /** What was ticked off here, by the same text: on its way to the server, or taken. */
  readonly #ticked = new Set<string>()

  protected askFor(manner: Manner): Promise<Answer<TrackingRecord[]>> {
    const { name } = this.object
    return ask(trackingList, { object: name }, { ...manner, gates: true, keep: `SURVEY_TRACKING_DETAIL_${name}_${session.user.userID}` })
  }

  protected drawRows(records: readonly TrackingRecord[]): Content {
    return html`<div class="list">${records.length ? this.displayTrackingList(records) : nothingAgreed}</div>`
  }

  displayTrackingList = (records: readonly TrackingRecord[]): Content[] => records.map((record) => this.getPanel(record))

  getPanel(record: TrackingRecord): Content {
    const { descr, assessee, from_date, to_date } = record
    const say = (error: string): void => void ZynAlert.showAlert(`Exception : getPanel() :${error}`)
    const xml = getEditorXMLFromMap(record)
    // If the parts can't be made, the error is shown and this one row is left out; the others are
    // still drawn.
    const parts = this.#parts.get(xml) ?? logged('ZynSurveyTracking', 'getPanel', () => this.#makeParts(record), say)
    if (!parts) return null
    this.#parts.set(xml, parts)
    const isDone = record.status === 'Y'
    // Either source is enough. If the server has taken a tick but the reloaded list failed, status
    // is not yet "Y" while #ticked has the text: the switch stays on and locked, and only the word
    // for done is missing.
    const isSet = isDone || this.#ticked.has(xml)
    // Written straight to the input at each drawing, as the switch is made outside the template.
    // This also turns off a switch that the user has flipped but that has no mark.
    Object.assign(parts.flip.input, { checked: isSet, disabled: isSet })
    return html`<div class="row">${parts.photo}
      <span><strong class="pkFeedStyle">${descr}</strong>
        <small>${isDone ? html`<em class="good">${text.agreedDone}</em> · ` : null}${assessee}</small>${drawPeriod(from_date, to_date)}</span>
      ${parts.flip.element}</div>`
  }

  #makeParts(record: TrackingRecord): { photo: Element; flip: OnOffSwitch } {
    const { descr, assessee, emp_code_eval } = record
    const photo = Object.assign(document.createElement('span'), { className: 'mark surveyTrackingIcon' })
    // The random number makes each address a new one, so the browser doesn't answer with an older
    // picture from its cache.
    showPicture(photo, initialsOf(assessee), `${session.server.hostUrl}${profileImagePath(emp_code_eval)}?${Math.random()}`)
    const flip = OnOffSwitch.createFlipSwitch({ title: descr, changed: () => void this.updateTrackingStatus(record) })
    return { photo, flip }
  }

  /** The switch stays on only if the server has taken it. */
  async updateTrackingStatus(record: TrackingRecord): Promise<void> {
    if (!isOnline()) {
      // The press has already moved the switch; drawing again puts it back, since nothing was
      // added to #ticked.
      this.refresh()
      return ZynAlert.showAlert(frame.poorNetwork)
    }
    const xml = getEditorXMLFromMap(record)
    // Marked before the drawing, which thereby locks the switch: it can't be pressed again while
    // the request runs.
    this.#ticked.add(xml)
    this.refresh()
    const send = (isForced: boolean) => ask(submitTracking, { object: this.object.name, xml, isForced }, { busy: text.savingAnswers })
    const end = await submitAnswers(send)
    // After silence the list says whether the server has it: nobody sends it a second time unasked.
    if (end !== 'refused') await this.load(true)
    // Removed only after the reload, so the switch doesn't jump back while the list is on its way.
    // From here the status in the list alone decides; after "saved" the mark stays and outweighs
    // an older list.
    if (end !== 'saved') this.#ticked.delete(xml)
    this.refresh()
  }
}

export const open = (from: WallToWallPanel | undefined, { object }: Screens['agreed']): WallToWallPanel =>
  new ZynSurveyTracking(object.title, from, object)
