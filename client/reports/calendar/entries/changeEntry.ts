import { periodOf } from '../../../../kit/texts/dates.ts'
import { deleteEntry, moveEntry, settlePlan } from '../../../../wire/calendar/calendarChanges.ts'
import type { Change } from '../../../../wire/exchange.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { tell } from '../../../core/news.ts'
import { change } from '../../../core/requests/change.ts'
import { settleWarnings } from '../../../core/requests/warnings.ts'
import { session } from '../../../core/session.ts'
import { text as frame } from '../../../core/texts.ts'
import { text } from '../../texts.ts'
import { describeTimes } from '../grid/dateWords.ts'
import type { OpenCalendar } from '../OpenCalendar.ts'
import { tellWhyNot } from '../whyNot.ts'
import { type CalendarEntry, writeTimes } from './CalendarEntry.ts'
import { forgetPeriod } from './loadPeriod.ts'
import { dayAndOwner } from './openEntry.ts'
import { ownerOf } from './planRules.ts'

/**
 * Has the server change something, once: nothing is sent a second time unasked, for an answer that was lost may have been a yes. A warning is
 * the user's to confirm. Then the calendar asks what has become of it, also after a refusal.
 */
async function settle<Args extends { isForced?: boolean }>(
  calendar: OpenCalendar,
  exchange: Change<Args, boolean>,
  args: Args,
  done = (): void => void calendar.renew(),
): Promise<void> {
  const answer = await settleWarnings((isForced) => change(exchange, { ...args, isForced }, { unsure: frame.maybeDone }))
  if (answer.kind === 'reply' && answer.reply) {
    await forgetPeriod(calendar.state.calendar)
    return done()
  }
  if (answer.kind === 'reply') await ZynAlert.showAlert(text.notMoved)
  else await tellWhyNot(answer)
  void calendar.renew()
}

/** Lists that show the record hear of it, and so does the calendar. */
const tellOf =
  ({ object, keys }: CalendarEntry) =>
  (): void =>
    tell('records changed', { object, keys })

const question = (words: string, { title }: CalendarEntry): string => `${words}"${title}"`

/** Has the server take an entry over with its new times. It stays where it is until the server has agreed. */
export async function updateEntry(calendar: OpenCalendar, moved: CalendarEntry): Promise<void> {
  const { state, rights } = calendar
  const letters = await rights.getRightsChars(moved.object)
  if (!letters) return
  if (!letters.has('E')) return ZynAlert.showAlert(text.notMovable)
  if (!(await ZynAlert.confirm(`${question(text.moveQuestion, moved)}\n${describeTimes(moved)}`, text.move, text.keep))) return
  const { calendar: name, view, args } = state
  await settle(calendar, moveEntry, { calendar: name, view, args, key: moved.key, ...writeTimes(moved) }, tellOf(moved))
}

export async function onDeleteRequested(calendar: OpenCalendar, entry: CalendarEntry): Promise<void> {
  const { state, letters, rights } = calendar
  const plan = state.planOf(entry.start)
  if (!plan?.mode || plan.mode === 'V') return ZynAlert.showAlert(text.notDeletable)
  if (plan.status === 'Y') return ZynAlert.showAlert(text.confirmedNotDeletable)
  if (plan.status === 'F') return ZynAlert.showAlert(text.submittedNotDeletable)
  const own = letters.has('D') ? await rights.getRightsChars(entry.object) : new Set<string>()
  if (!own) return
  if (!own.has('D')) return ZynAlert.showAlert(text.notDeletable)
  if (!(await ZynAlert.confirmLoss(question(text.deleteQuestion, entry), text.delete, text.keep))) return
  const { calendar: name, view } = state
  const keys = entry.keys || dayAndOwner(calendar, entry).join(',')
  await settle(calendar, deleteEntry, { calendar: name, view, key: entry.key, keys }, tellOf(entry))
}

/** Hands in the plan of the month that is shown. */
export async function confirmPeriod(calendar: OpenCalendar, action: 'CONFIRM' | 'SUBMIT'): Promise<void> {
  const { state } = calendar
  const plan = state.planOf(state.planDay)
  const owner = ownerOf(plan)
  if (plan && (!plan.mode || plan.mode === 'V')) return ZynAlert.showAlert(text.notPlanner)
  if (!owner) return ZynAlert.showAlert(text.noPlan)
  if (owner.toLowerCase() !== session.user.userID.trim().toLowerCase()) return ZynAlert.showAlert(text.notYourPlan)
  await settle(calendar, settlePlan, { action, period: periodOf(state.planDay), view: state.view })
}
