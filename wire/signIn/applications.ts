import type { Exchange } from '../exchange.ts'

export interface Application {
  code: string
  /** Empty where the server has none. */
  description: string
}

const path = '/vetra/WebWXPAuthenticateServlet'
const trimmed = (text: string): string => text.trim()

/** The applications that the user may open: "SFA[Sales Force Automation],FIN[null]". */
export const applications: Exchange<{ user: string; level: string }, Application[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: ({ user, level }) => ({ UserId: user, Userlevel: level, flag: 'Y' }),
  read: (text) =>
    [...text.matchAll(/([^,[\]]+)(?:\[([^\]]*)\])?/g)].flatMap(([, code = '', description = '']) =>
      code.trim() ? [{ code: code.trim(), description: /^\s*null\s*$/i.test(description) ? '' : description.trim() }] : [],
    ),
}

export const applicationDescription: Exchange<{ application: string }, string> = {
  needs: 'answer',
  method: 'GET',
  path,
  parameters: ({ application }) => ({ APPNAME: application, flag: 'N' }),
  read: trimmed,
}

/** How the application may connect; "0" when it works with a network only. */
export const connectionOption: Exchange<{ application: string }, string> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: ({ application }) => ({ APPNAME: application, flag: 'C' }),
  read: (text) => (/^\s*(null)?\s*$/i.test(text) ? '0' : text.trim()),
}

/** Texts by which the server wants things called, joined by commas; the second names the application. */
export const displayLabels: Exchange<object, string> = {
  needs: 'answer',
  method: 'GET',
  path: '/vetra/WelcomeMsgServlet',
  parameters: () => ({ action: 'GETDISPLAYDETAILS', displayName: 'display-name', description: 'description' }),
  read: trimmed,
}
