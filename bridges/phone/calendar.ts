import { within } from '../../kit/within.ts'
import { askPhone, callPhone } from './bridge.ts'

/** The user may have to allow it first that the client reads his calendar. */
const longestQuestion = 30_000

export const prepareCalendar = (): Promise<unknown> => within(longestQuestion, callPhone('Calendar', 'prepare'))

/** An empty calendar of that name, which belongs to this client; what it held before is gone. */
export const renewCalendar = (name: string): Promise<unknown> => askPhone('Calendar', 'renew', [name])

export const addEvent = (calendar: string, title: string, place: string, notes: string, start: string, end: string): Promise<unknown> =>
  askPhone('Calendar', 'addEvent', [calendar, title, place, notes, start, end])
