import { readEach } from '../../../kit/texts/jsonValues.ts'
import type { Exchange } from '../../exchange.ts'
import { isNothing } from '../../xmlReply.ts'
import { readWithoutNulls } from './readWithoutNulls.ts'

/** Something that a user has opened. */
export interface ObjectAccess {
  OBJ_NAME: string
  DESCR: string
  ACCESS_TIME: string
}

export interface UserSession {
  LOGIN_TIME: string
  /** Empty while he is signed in. */
  LOGOUT_TIME?: string
  OBJECTS?: ObjectAccess[]
}

export interface UserActivity {
  USER_ID: string
  USER_NAME: string
  /** Levels of the phone's battery, in percent. */
  LOGIN_BATTERY_STATUS?: number
  LOGOUT_BATTERY_STATUS?: number
  SESSIONS?: UserSession[]
}

export interface AccountActivity {
  ACTIVITY_DATA?: UserActivity[]
}

/** Throws at what has something else than accounts. */
export function readAccounts(reply: unknown): AccountActivity {
  const { ACTIVITY_DATA = [] } = (reply ?? {}) as AccountActivity
  if (!(reply instanceof Object) || (!('ACTIVITY_DATA' in reply) && Object.keys(reply).length)) throw new Error('No accounts.')
  return { ACTIVITY_DATA: readEach('accounts', ACTIVITY_DATA, (user: UserActivity) => user) }
}

/** `query`: of whom and when, as the page that asks has it ("DATE=05-Jan-2027&TEAM=N"). */
export const accountActivity: Exchange<{ query: string }, AccountActivity> = {
  needs: 'proof',
  method: 'GET',
  path: ({ query }) => `/vetra/rest/accountActivity${query && `?${query}`}`,
  parameters: () => ({}),
  // "null", or nothing, where nobody has signed in.
  read: (text) => readAccounts(isNothing(text) ? {} : readWithoutNulls(text)),
}
