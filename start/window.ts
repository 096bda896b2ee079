import type { InAppBrowser } from '../bridges/phone/inAppBrowser.ts'

/** The signed-in user, as the screen on which he changes his password finds him. */
type PasswordContext = Record<
  'currPwd' | 'minPwdLen' | 'userType' | 'fname' | 'mname' | 'lname' | 'empCode' | 'userName' | 'userCode',
  string
>

/** Values that the page and its scripts share with the client. */
interface Page extends Partial<PasswordContext> {
  /** The browser window over the client, while one is open. */
  iabRef: InAppBrowser | null
  /** The platform sheet that stands in until the client has its own. */
  injectedFileName?: string
  /** The last value that `getValueFrmIndexDB` has found. */
  idb?: { Val?: string }
}

export const page: Page = Object.assign(window, { iabRef: null })
