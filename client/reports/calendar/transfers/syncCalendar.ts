import { hasPhone } from '../../../../bridges/phone/bridge.ts'
import { addEvent, prepareCalendar, renewCalendar } from '../../../../bridges/phone/calendar.ts'
import { errorText } from '../../../../kit/log.ts'
import { busy } from '../../../../kit/popups/busy.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { isSameName } from '../../../../kit/texts/isSameName.ts'
import { type PhoneEvent, phoneEvents } from '../../../../wire/calendar/calendarFiles.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../../core/requests/ask.ts'
import { session } from '../../../core/session.ts'
import { text as frame } from '../../../core/texts.ts'
import { text } from '../../texts.ts'
import { ownerOf } from '../entries/planRules.ts'
import type { OpenCalendar } from '../OpenCalendar.ts'

/** The calendar of the phone that belongs to this client. */
const own = 'Orel Zyn'

/** Fills the phone's own calendar with what the server wants there. Until all of it is known, that calendar stays as it was. */
export async function syncCalendar(calendar: OpenCalendar): Promise<void> {
  if (!hasPhone()) return ZynAlert.showAlert(text.noPhoneCalendar)
  if (!calendar.state.loaded?.files.length) return ZynAlert.showAlert(text.nothingToSynchronise)
  const { state } = calendar
  const owner = ownerOf(state.planOf(state.planDay))
  const isOthers = owner && !isSameName(owner, session.user.userID.trim())
  if (isOthers && !(await ZynAlert.confirmLoss(fillIn(text.notYourEntries, owner), text.sync, text.keep))) return
  const leftAsItWas = (error: unknown): Promise<void> => ZynAlert.showAlert(text.notSynchronised + errorText(error))
  try {
    await prepareCalendar()
  } catch (error) {
    return leftAsItWas(error)
  }
  const events = await synchronizeHeaderDataFiles(calendar)
  if (!events) return
  if (typeof events === 'string') return leftAsItWas(events)
  try {
    await renewCalendar(own)
  } catch (error) {
    return leftAsItWas(error)
  }
  const added = await busy(frame.loading, (signal) => exportToDeviceCalendar(events, signal), new AbortController())
  const isWhole = added === events.length
  await ZynAlert.showAlert(isWhole ? fillIn(text.synchronised, added) : fillIn(text.partlySynchronised, added, events.length))
}

/** Each event once, whichever files name it; two files may give one number, and one title, to different events. Or why not all are known. Nothing: the user has been told. */
async function synchronizeHeaderDataFiles({ state, page }: OpenCalendar): Promise<PhoneEvent[] | string | undefined> {
  const { request, loaded } = state
  const files = loaded?.files ?? []
  const answers = await Promise.all(files.map(({ path }) => ask(phoneEvents, { ...request, path }, { signal: page.left })))
  const events = new Map<string, PhoneEvent>()
  for (const answer of answers) {
    if (answer.kind !== 'reply') return 'message' in answer ? answer.message : undefined
    for (const event of answer.reply ?? []) events.set(Object.values(event).join('~'), event)
  }
  // Nobody may have any leave; but the phone's calendar isn't emptied for a server that says nothing at all.
  const isSilent = answers.every((answer) => answer.kind === 'reply' && !answer.reply)
  return isSilent ? frame.dataError : [...events.values()]
}

/** One after the other, as phones want it. The answer is how many the phone has taken: one that it refuses costs no other. */
async function exportToDeviceCalendar(events: readonly PhoneEvent[], signal: AbortSignal): Promise<number> {
  let added = 0
  for (const { title, place, start, end } of events) {
    if (signal.aborted) break
    try {
      await addEvent(own, title, place, own, start, end)
      added++
    } catch (error) {
      console.error(`The phone's calendar has not taken "${title}": ${errorText(error)}`)
    }
  }
  return added
}
