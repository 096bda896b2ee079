/*
 * Keeps a log of a visitor's sessions in visitor.accounts, the newest first, and answers with it
 * as JSON. A sign-in puts an entry at the front, the objects opened meanwhile gather in that
 * entry, and a sign-out closes it by setting its end. The note functions look at the front entry
 * alone, and an entry without an end counts as open. The answer adds up to three colleagues with
 * fixed figures.
 */
import { writeDate } from '../../../kit/texts/dates.ts'
import type { ObjectAccess, UserActivity } from '../../../wire/figures/hosted/accountActivity.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { findObject } from '../businessData.ts'
import type { User } from '../company.ts'
import { company } from '../readCompany.ts'
import type { Visitor } from '../visitors.ts'

/** Somebody's session on this device, with the levels of its battery. */
export interface Account {
  user: User
  since: string
  battery?: number
  until?: string
  lastBattery?: number
  objects: Map<string, ObjectAccess>
}

const now = (): string => writeDate(new Date(), company.company.dateTimeFormat)
/**
 * "85%" gives 85 and "10.5" gives 10; a missing text or one without a digit gives undefined, so no
 * level is written.
 */
const levelIn = (text = ''): number | undefined => (/\d/.test(text) ? Number.parseInt(text, 10) : undefined)

/** Who chooses his work after the sign-in comes a second time. */
export function noteSignIn({ accounts: all }: Visitor, user: User, battery?: string): void {
  // While the user's newest entry is open, a second sign-in changes nothing: start, battery and
  // objects stay.
  if (all[0]?.user !== user || all[0].until) all.unshift({ user, since: now(), battery: levelIn(battery), objects: new Map() })
}

export function noteSignOut(visitor: Visitor, battery?: string): void {
  const [account] = visitor.accounts
  if (account && !account.until) Object.assign(account, { until: now(), lastBattery: levelIn(battery) })
}

/** Which objects somebody opens, by what he asks for. */
export function noteAccess({ visitor, values }: Asked): void {
  const object = findObject(values.OBJ_NAME)
  const [account] = visitor.accounts
  // The first opening in a session sets the time; later ones are passed over.
  if (object && account && !account.until && !account.objects.has(object.code))
    account.objects.set(object.code, { OBJ_NAME: object.code, DESCR: object.title, ACCESS_TIME: now() })
}

/**
 * JSON.stringify drops undefined values, so an open session has no LOGOUT_TIME at all.
 */
const session = ({ since, until, objects }: Account) => ({ LOGIN_TIME: since, LOGOUT_TIME: until, OBJECTS: [...objects.values()] })

/** The user's own sessions on this device, and what his colleagues did yesterday. */
function activityOf(visitor: Visitor): UserActivity[] {
  const users = [...new Set(visitor.accounts.map(({ user }) => user))]
  const own = users.map((user): UserActivity => {
    const accounts = visitor.accounts.filter((one) => one.user === user)
    // The newest session gives both battery levels. There is always one, as the users come from
    // the same list.
    const [last] = accounts
    return {
      USER_ID: user.code,
      USER_NAME: user.name,
      SESSIONS: accounts.map(session),
      LOGIN_BATTERY_STATUS: last!.battery,
      LOGOUT_BATTERY_STATUS: last!.lastBattery,
    }
  })
  const at = (hour: string): string => `04-Jan-2027 ${hour}:00`
  const OBJECTS = [
    { OBJ_NAME: 'sales_order', DESCR: 'Sales orders', ACCESS_TIME: at('08:12') },
    { OBJ_NAME: 'visit', DESCR: 'Visit reports', ACCESS_TIME: at('09:40') },
  ]
  // Three at most, to match the three battery levels below: the first is still signed in, the
  // third has no sessions.
  const others = company.users.filter(({ code }) => !users.some((user) => user.code === code)).slice(0, 3)
  return [
    ...own,
    ...others.map(({ code, name }, place) => ({
      USER_ID: code,
      USER_NAME: name,
      LOGIN_BATTERY_STATUS: [96, 48, 10.5][place],
      ...(place ? { LOGOUT_BATTERY_STATUS: [0, 8, 3][place] } : {}),
      SESSIONS: place === 2 ? [] : [{ LOGIN_TIME: at('08:10'), LOGOUT_TIME: place ? at('16:55') : undefined, OBJECTS }],
    })),
  ]
}

export const accounts: SessionAnswers = {
  'rest/accountActivity': ({ visitor, values: { TEAM } }) => JSON.stringify({ ACTIVITY_DATA: TEAM === 'none' ? [] : activityOf(visitor) }),
}
