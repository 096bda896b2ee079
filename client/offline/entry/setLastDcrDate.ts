/*
 * Keeps for page scripts, per object, the days that have a report, the latest one noted, and the
 * day until which more may follow. An event date is tried against the session's display pattern,
 * its date-time pattern and then dd-MMM-yyyy, and one that fits none throws. The limit has to be
 * worked out before the day is noted, as it is set only while no last day is kept.
 */
import { debug, logged } from '../../../kit/log.ts'
import { readDate, writeDate } from '../../../kit/texts/dates.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { session } from '../../core/session.ts'
import { keptForUser } from '../../core/storage/keptForUser.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'

const standard = 'dd-MMM-yyyy'

function readEventDate(eventDate: string): Date {
  const { dispDate, applDateTime } = session.server
  const date = [dispDate, applDateTime, standard].flatMap((pattern) => (pattern && readDate(eventDate, pattern)) || [])[0]
  if (!date) throw new Error(`"${eventDate}" is no date.`)
  return date
}

/** Page scripts read for which days there are reports, and until when there may be more. */
export const setLastDcrDate = (object: string, eventDate: string): void =>
  logged('MZynOffline', 'setLastDcrDate', () => {
    const last = readEventDate(eventDate)
    const days = Number.parseInt(ObjDetails.getObjDetails(object).object.dayCount, 10) || 0
    if (!keptForUser.get(`${object}_LAST_DCR_DATE`) && days > 0) {
      // The first day counts too: 30 January with a dayCount of 3 gives 1 February, since Date
      // carries surplus days into the next month.
      const until = new Date(last.getFullYear(), last.getMonth(), last.getDate() + days - 1)
      keptForUser.set(`${object}_MAX_DCR_DATE`, writeDate(until, standard))
    }
    const date = writeDate(last, standard)
    debug(`StndDateFrmt currentDCRDate[${date}]`)
    const saved = readList(keptForUser.get(`${object}_SAVED_DCR_DATE`), ';')
    if (saved.includes(date)) return
    keptForUser.set(`${object}_SAVED_DCR_DATE`, [...saved, date].join(';'))
    keptForUser.set(`${object}_LAST_DCR_DATE`, date)
    keptForUser.set(`${object}_LAST_DCR_DATE_DISP`, eventDate)
  })
