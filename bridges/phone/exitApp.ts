import { callPhone, tellPhone } from './bridge.ts'

/** The native side decides whether to leave, and what to ask the user before. */
export const openView = (signedIn: boolean, user: string, server: string): Promise<unknown> =>
  callPhone('ExitApp', 'openView', [signedIn, user, server])

/** Leaves at once. */
export const exitApp = (): void => tellPhone('App', 'exitApp')
