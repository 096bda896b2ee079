import type { Caller } from '../../../wire/exchange.ts'
import { session } from '../session.ts'

/** The signed-in user, his application and site, as requests name them. */
export const caller = (): Caller => ({
  userCode: session.user.userID,
  application: session.application.conApplNm,
  profile: session.user.profileID,
  common: session.hostedMode ? {} : getCommonRequestParams(),
  interface: session.page.callerInterface,
})

/** What identifies the session to the server beside its cookie; nobody reads it back. */
export const getCommonRequestParams = (): Record<string, string> => ({
  USER_CODE: session.user.userID,
  SITE_CODE: session.application.siteCode,
})
