/** How the user proves who he is, as the start page names it. */
const loginMethods = ['OTP', 'PASSWORD', 'PIN'] as const
export type LoginMethod = (typeof loginMethods)[number]
export type Keys = Record<'cancel' | 'deselect' | 'done' | 'prev' | 'next' | 'finish', string>

/** What the start page says in its hidden elements. */
export interface Settings {
  callerInterface: 'MOBILE' | 'BROWSER'
  hostedMode: boolean
  userConnections: boolean
  application: string
  bmrObjectNames: string
  hotkeys: Keys & { headerButton: string }
  commands: Keys
  loginMethod: LoginMethod
  /** The server of the one-time-code login; without one, users sign in by their passwords. */
  otpHostUrl: string
  /** A user whose id begins like this may change a preset server; small and capital letters count as the same. */
  unlockPrefix: string
  /** The password of the encrypted presentation archive; without one nothing is encrypted. */
  archivePassword: string
  /** The server's page that shows what lies behind a figure of a dashboard. */
  drillDownPagePath: string
}

const absent = 'NO_VALUE'
const isTrue = (text: string): boolean => text.toLowerCase() === 'true'

/** Reads the settings once, before the page loses its hidden elements. */
export function readSettings(page: Document = document): Settings {
  const value = (id: string, otherwise = ''): string => page.getElementById(id)?.textContent ?? otherwise
  const callerInterface = page.getElementById('callerInterface')?.textContent
  if (callerInterface == null) throw new Error('The start page has no element "callerInterface".')
  const keys = (prefix: string): Keys => ({
    cancel: value(`${prefix}_cancel`, absent),
    deselect: value(`${prefix}_deselect`, absent),
    done: value(`${prefix}_done`, absent),
    prev: value(`${prefix}_prev`, absent),
    next: value(`${prefix}_next`, absent),
    finish: value(`${prefix}_finish`, absent),
  })
  const otpHostUrl = value('otp-host-url').trim()
  const loginMethod = loginMethods.find((one) => one === value('login-method').toUpperCase()) ?? 'PASSWORD'
  return {
    callerInterface: callerInterface.toUpperCase() === 'BROWSER' ? 'BROWSER' : 'MOBILE',
    hostedMode: isTrue(value('hostedMode')),
    userConnections: isTrue(value('user_connections', absent)),
    application: value('APPL_NAME', absent),
    bmrObjectNames: value('BMR_OBJ_NAME', absent),
    hotkeys: { ...keys('hk'), headerButton: value('hk_headerButton', absent) },
    commands: keys('cmd'),
    loginMethod: loginMethod === 'OTP' && !otpHostUrl ? 'PASSWORD' : loginMethod,
    otpHostUrl,
    unlockPrefix: value('unlock-prefix', 'qirn'),
    archivePassword: value('archive-password'),
    drillDownPagePath: value('drill-down-page', '/vetra/dwh/drillDown.jsp'),
  }
}
