import { elementOf, readXml, textsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** What the menus say of an object: its title and the type of its page. */
interface MenuDetails {
  title: string
  type: string
}

export const menuDetails: Exchange<{ object: string }, MenuDetails> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ object }) => ({ ACTION: 'OBJ_WXP2MENU_DETAILS', OBJ_NAME: object, dummyInt: String(Math.random()) }),
  read(text) {
    const detail = elementOf(readXml(text), 'detail')
    if (!detail) throw new Error('No menu details.')
    const { descr, objType } = textsOf(detail, ['descr', 'objType'])
    return { title: descr, type: objType }
  },
}
