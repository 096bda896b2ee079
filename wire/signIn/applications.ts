import { checkNull } from '../../kit/texts/checkNull.ts'
import type { Exchange } from '../exchange.ts'

export interface Application {
  code: string
  /** Empty where the server has none. */
  description: string
}

const path = '/vetra/WebWXPAuthenticateServlet'
const trimmed = (text: string): string => text.trim()

/** The applications that the user may open: "SFA[Sales Force Automation],FIN[null]". What has no such code in it is no list. */
export const applications: Exchange<{ user: string; level: string }, Application[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: ({ user, level }) => ({ UserId: user, Userlevel: level, flag: 'Y' }),
  read(text) {
    const found = [...text.matchAll(/(?:^|,)\s*([\w.-]+)\s*\[([^\]]*)\]/g)]
    if (!found.length && checkNull(text.trim())) throw new Error('No applications.')
    return found.map(([, code = '', description = '']) => ({ code, description: checkNull(description.trim()) }))
  },
}

/** Any text may be one, also such as "Failure analysis" that would else say no: nobody could open that application. */
export const applicationDescription: Exchange<{ application: string }, string> = {
  needs: 'proof',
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
  read(text) {
    const option = checkNull(text.trim()) || '0'
    if (!/^[\w.-]+$/.test(option)) throw new Error('No connection option.')
    return option
  },
}

/** Texts by which the server wants things called, joined by commas; the second names the application. Empty where something else has come. */
export const displayLabels: Exchange<object, string> = {
  needs: 'answer',
  method: 'GET',
  path: '/vetra/WelcomeMsgServlet',
  parameters: () => ({ action: 'GETDISPLAYDETAILS', displayName: 'display-name', description: 'description' }),
  read: (text) => (text.includes(',') ? text.trim() : ''),
}
