import { checkNull } from '../../kit/texts/checkNull.ts'
import { textsOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { isYes } from '../flags.ts'
import { readListXml, writeListXml } from '../xmlReply.ts'

const texts = ['GROUP_ID', 'GROUP_NAME', 'GROUP_DESCR', 'IMAGE', 'OWNER', 'MODERATOR', 'POST_ALLOW_TO', 'GROUP_STAT'] as const
const flags = ['ATTACH_MANDATORY', 'IS_AUTO_DOWNLOAD', 'IS_APRV_REQ', 'ACCEPT_OPT'] as const

/** Colleagues who write to each other, as the server describes them. */
export interface Group {
  id: string
  name: string
  /** Empty when there is none. */
  description: string
  /** The document that is its picture. */
  image: string
  /** A user, by his code or his number as an employee. */
  owner: string
  moderator: string
  /** "A" everyone, "O" the owner, "M" the moderator. */
  mayPost: string
  isActive: boolean
  needsDocuments: boolean
  /** "Y": documents of its posts come to the phone by themselves. */
  autoDownload: string
  needsApproval: boolean
  /** Members are asked before they belong to it. */
  needsAcceptance: boolean
}

const said = (text: string): string => checkNull(text.trim())
const yesOrNo = (is: boolean): string => (is ? 'Y' : 'N')

export function readGroup(element: Element): Group {
  const values = textsOf(element, [...texts, ...flags])
  return {
    id: said(values.GROUP_ID),
    name: said(values.GROUP_NAME),
    description: said(values.GROUP_DESCR),
    image: said(values.IMAGE),
    owner: said(values.OWNER),
    moderator: said(values.MODERATOR),
    mayPost: said(values.POST_ALLOW_TO).toUpperCase(),
    isActive: /^(active)?$/i.test(said(values.GROUP_STAT)),
    needsDocuments: isYes(values.ATTACH_MANDATORY),
    autoDownload: said(values.IS_AUTO_DOWNLOAD).toUpperCase(),
    needsApproval: isYes(values.IS_APRV_REQ),
    needsAcceptance: isYes(values.ACCEPT_OPT),
  }
}

/** The elements of a group, by their names. */
export const writeGroup = (group: Group): Record<(typeof texts)[number] | (typeof flags)[number], string> => ({
  GROUP_ID: group.id,
  GROUP_NAME: group.name,
  GROUP_DESCR: group.description,
  IMAGE: group.image,
  OWNER: group.owner,
  MODERATOR: group.moderator,
  POST_ALLOW_TO: group.mayPost,
  GROUP_STAT: group.isActive ? 'Active' : 'Inactive',
  ATTACH_MANDATORY: yesOrNo(group.needsDocuments),
  IS_AUTO_DOWNLOAD: group.autoDownload || 'N',
  IS_APRV_REQ: yesOrNo(group.needsApproval),
  ACCEPT_OPT: yesOrNo(group.needsAcceptance),
})

export const writeGroups = (groups: readonly Group[]): string => writeListXml(groups.map((group) => writeXml('GROUP', writeGroup(group))))

/** All groups that the user may see, among them the one that is his own space. */
export const groupList: Exchange<void, Group[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/CollabGetGroupsServlet',
  parameters: () => ({}),
  read: (text) => readListXml(text, 'GROUP').map(readGroup),
}
