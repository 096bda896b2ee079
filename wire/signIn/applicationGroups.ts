import { textsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readListXml } from '../xmlReply.ts'
import type { Application } from './applications.ts'

/** The applications of the user, by the groups in which his company keeps them. */
export const applicationGroups: Exchange<object, Map<string, Application[]>> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  body: 'form',
  parameters: (_, { common }) => ({ ACTION: 'GET_APPL_MST_INFO', ...common }),
  nothing: emptyList,
  read: (text) => parseApplGroup(text),
}

/** "APPL_GROUP" elements with a "name", an element for each application in them. A name that comes twice is one group. */
export function parseApplGroup(text: string): Map<string, Application[]> {
  const groups = new Map<string, Application[]>()
  for (const group of readListXml(text, 'APPL_GROUP')) {
    const name = group.getAttribute('name') ?? ''
    const applications = [...group.children].map((one) => textsOf(one, ['code', 'description']))
    groups.set(name, [...(groups.get(name) ?? []), ...applications])
  }
  return groups
}
