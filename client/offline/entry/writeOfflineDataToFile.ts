import { logged } from '../../../kit/log.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { textOf } from '../../../kit/texts/xml.ts'
import type { Finish } from '../../../wire/records/finishTransaction.ts'
import { readRecordRows } from '../../../wire/records/recordRows.ts'
import { answerKey, type SurveyRecord } from '../../../wire/surveys/surveys.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { tell } from '../../core/news.ts'
import { lastPosition } from '../../core/requests/address.ts'
import { knowsPosition } from '../../core/requests/positionGate.ts'
import { session } from '../../core/session.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import { forgetNote, notedFiles } from '../files/entryFiles.ts'
import { keepTitle } from '../list/offlineTitle.ts'
import { isBeingEdited } from '../opened/editing.ts'
import { tellGone } from '../opened/mayChange.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { onTheWay } from '../queue/onTheWay.ts'
import { currentOwner, objectKey } from '../queue/owner.ts'
import { canChange, idOf, type Queue, send, store } from '../queue/queue.ts'
import type { NewTransaction } from '../queue/StoredTransaction.ts'
import { text } from '../texts.ts'
import { eventDateOf } from './eventDateOf.ts'
import { isDailyReport } from './isDailyReport.ts'
import { setLastDcrDate } from './setLastDcrDate.ts'

/** What the phone notes of a finished transaction: the request that books it, and what is known of its object. */
export interface FinishNote {
  finish: Finish
  objectType: string
  title: string
  /** The survey that was answered. */
  survey?: SurveyRecord
}

/** All that a run must know of it, whoever is signed in then. */
function toKeep({ finish, objectType, title, survey }: FinishNote): NewTransaction {
  const { object, editorId, details } = finish
  const key = survey ? answerKey(survey) : eventDateOf(object, details) || keyOf(finish)
  const attachments = notedFiles(idOf(object, editorId)) ?? []
  // Where a server lets its users go without a position, an unknown one stays unknown: in the evening it would be that of their homes.
  const unknown = session.position.GEO_POS_OPTION === '1' ? {} : undefined
  const position = (knowsPosition() ? lastPosition() : undefined) ?? unknown
  const about = { objectType, title, key, objectKey: objectKey(object), owner: currentOwner(), survey, savedAt: Date.now() }
  return { finish, ...about, position, attachments }
}

/** Notes what its editor is about to send. */
export const noteFinish = async (finished: FinishNote): Promise<unknown> => onTheWay.note(store([], toKeep(finished))[0]!)

/** Keeps a finished transaction on the phone. False: that can't be done, the user has been told why, and nothing has changed. */
export async function writeOfflineDataToFile(finished: FinishNote): Promise<boolean> {
  const end = await keepFinished(finished)
  if (end === 'no room') await ZynAlert.showAlert(text.notKept)
  if (end === 'gone') await tellWhyNot(idOf(finished.finish.object, finished.finish.editorId))
  return end === 'kept'
}

/**
 * Puts a finished transaction into the queue. `isSent`: the server may have it already, so nobody can change it before it is answered.
 * `gone`: the transaction was opened from the queue, and another page has sent it since.
 */
export async function keepFinished(finished: FinishNote, isSent = false): Promise<'kept' | 'no room' | 'gone'> {
  const { object, editorId, details } = finished.finish
  const id = idOf(object, editorId)
  const known = toKeep(finished)
  const noted = notedFiles(id)
  let [isStored, dropped]: [boolean, string[]] = [false, []]
  const storeAs =
    (isNew: boolean) =>
    (queue: Queue): Queue => {
      const before = queue.find((one) => one.id === id)
      isStored = before ? canChange(before) : isNew
      if (!isStored) return queue
      const attachments = noted ?? before?.attachments ?? []
      dropped = before?.attachments.filter((one) => !attachments.includes(one)) ?? []
      // Whoever corrects a visit in the evening was there in the morning.
      const after = store(queue, { ...known, attachments, position: before?.position ?? known.position })
      return isSent ? send(after, id) : after
    }
  let isKept = await offlineStore.change(storeAs(!isBeingEdited(id)))
  // The transaction was opened from the queue, and has left the queue since. Where another page has deleted it, it is stored as a new one.
  const isDeleted = isKept && !isStored && !offlineStore.find(id) && (await offlineStore.keyOfBooked(id)) === undefined
  if (isDeleted) isKept = await offlineStore.change(storeAs(true))
  if (!isKept) return 'no room'
  if (!isStored) return 'gone'

  forgetNote(id)
  if (dropped.length) await logged('ContentCache', 'remove', () => ContentCache.remove(dropped))
  keepImageUrls(object)
  void keepTitle(object)
  const eventDate = eventDateOf(object, details)
  if (eventDate) setLastDcrDate(object, eventDate)
  if (isDailyReport(object)) tell('daily report stored', { letter: 'A', details, id })
  return 'kept'
}

/** Tells the user why his transaction isn't stored: another page has sent it while it stood open here. */
async function tellWhyNot(id: string): Promise<void> {
  if (offlineStore.find(id)?.state.kind === 'sent') await ZynAlert.showAlert(text.sendFirst)
  else await tellGone(id)
}

/** The values of the record's key fields, each followed by ":"; a new one mostly gets them from the server. */
function keyOf({ object, keys, details }: Finish): string {
  const [header] = readRecordRows(details).filter(({ form }) => form === 1)
  if (keys || !header) return keys
  const names = readList(keyFieldNames(ObjDetails.getObjDetails(object)), ':')
  const values = names.map((name) => textOf(header.element, name).trim())
  return values.some(Boolean) ? values.map((value) => `${value}:`).join('') : ''
}

/** The pictures that were taken in this transaction are uploaded with those of its object. */
function keepImageUrls(object: string): void {
  const [taken, all] = [`${object}_temp_images_url`, `${objectKey(object)}_upload_images_url`]
  const urls = [...readList(keyValueStore.get(all), '~~'), ...readList(keyValueStore.get(taken), '~~')]
  if (urls.length && keyValueStore.set(all, urls.join('~~'))) keyValueStore.remove(taken)
}
