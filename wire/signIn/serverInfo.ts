import { readXml, textsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** What a server says of itself before anybody signs in; its formats are empty where it doesn't name them. */
export interface ServerInfo {
  APPL_DATE_FORMAT: string
  APPL_DATETIME_FORMAT: string
}

/** Somewhere in the reply: a text without it comes from somebody else. */
export const serverInfoMark = 'SERVER_INFO'

export const serverInfo: Exchange<object, ServerInfo> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WelcomeMsgServlet',
  parameters: () => ({ action: 'GET_SERVER_INFO' }),
  read(text) {
    if (!text.includes(serverInfoMark)) throw new Error('No server information.')
    const root = readXml(text)
    return root ? textsOf(root, ['APPL_DATE_FORMAT', 'APPL_DATETIME_FORMAT']) : { APPL_DATE_FORMAT: '', APPL_DATETIME_FORMAT: '' }
  },
}
