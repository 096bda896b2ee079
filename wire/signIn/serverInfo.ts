import { readXml, textsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** What a server says of itself before anybody signs in. */
export interface ServerInfo {
  APPL_DATE_FORMAT: string
  APPL_DATETIME_FORMAT: string
}

/** The reply's root element; a text without it comes from somebody else. */
export const serverInfoRoot = 'SERVER_INFO'

export const serverInfo: Exchange<object, ServerInfo> = {
  method: 'GET',
  path: '/vetra/WelcomeMsgServlet',
  parameters: () => ({ action: 'GET_SERVER_INFO' }),
  read(text) {
    const root = readXml(text)
    if (root?.nodeName !== serverInfoRoot) throw new Error('No server information.')
    return textsOf(root, ['APPL_DATE_FORMAT', 'APPL_DATETIME_FORMAT'])
  },
}
