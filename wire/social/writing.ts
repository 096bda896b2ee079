import { elementsOf, readXml, writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Change } from '../exchange.ts'
import { readYes } from '../yesOrNo.ts'
import type { Group } from './groups.ts'

interface NewPost {
  group: Pick<Group, 'id' | 'name' | 'needsApproval'>
  message: string
  /** The number as an employee of who writes it, and his name. */
  owner: string
  ownerName: string
  date: string
  documents: readonly { id: string; name: string }[]
}

/** Writes into a group. The answer tells the id of the post: it is the second thing there, whatever its name. */
export const writePost: Change<NewPost, string> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path: '/vetra/SocialComponentActionServlet',
  body: 'where long',
  parameters: ({ group, message, owner, ownerName, date, documents }) => ({
    action: 'Discussion',
    postData: message,
    GROUP_NAME: group.name,
    GROUP_ID: group.id,
    IS_APRV_REQ: group.needsApproval ? 'Y' : 'N',
    postOwner: owner,
    postDate: date,
    postOwnerName: ownerName,
    DocIds: documents.length ? JSON.stringify(documents.map(({ id }) => id)) : '',
    ...(documents.length && { DocNames: JSON.stringify(documents.map(({ name }) => name)) }),
    noOfAttachment: String(documents.length),
  }),
  read(text) {
    const id = elementsOf(readXml(text), 'Root')
      .flatMap(({ children }) => children[1]?.textContent?.trim() || [])
      .at(-1)
    if (!id) throw new Error('No post.')
    return id
  },
}

/** `document`: the last one of the post. */
export const deletePost: Change<{ post: string; document: string }, void> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: '/vetra/CollabGetGroupPostsServlet',
  body: 'form',
  parameters: ({ post, document }) => ({
    action: 'DELETE_COLLAB_POST',
    OBJ_NAME: 'colab_post_client',
    REF_SER: '',
    DOC_ID: document,
    POST_ID: post,
    dummyInt: String(Math.random()),
  }),
  read: readYes,
}

/** What is known of a post before the server lists it. */
export interface Announcement {
  /** Only the writer's phone knows the id of the new post: messages don't tell it. */
  id?: string
  /** The group lists it once somebody has approved it. */
  needsApproval?: boolean
  group: string
  message: string
  owner: string
  ownerName: string
  date: string
}

const afterName = (part = ''): string => part.slice(part.indexOf('=') + 1)

/** "GROUP=G17~SEP~POST=<ROOT>…</ROOT>"; nothing for other messages. */
export function readAnnouncement(text: string): Announcement | undefined {
  const end = text.indexOf('~SEP~')
  const root = end < 0 ? undefined : readXml(afterName(text.slice(end + '~SEP~'.length)))
  if (!root) return undefined
  const named = new Map([...root.querySelectorAll('*')].map(({ nodeName, textContent }) => [nodeName.toUpperCase(), textContent ?? '']))
  const said = (name: string): string => named.get(name)?.trim() ?? ''
  const group = said('GROUP_ID') || afterName(text.slice(0, end)).trim()
  return { group, message: said('POST_MSG'), owner: said('POST_OWNER'), ownerName: said('POST_OWNER_NAME'), date: said('POST_DATE') }
}

export function writeAnnouncement({ group, message, owner, ownerName, date }: Announcement): string {
  const texts = { GROUP_ID: group, POST_MSG: message, POST_OWNER: owner, POST_OWNER_NAME: ownerName, POST_DATE: date }
  const named = Object.entries(texts).map(([name, value]) => writeXml(name, writeText(value)))
  return `GROUP=${group}~SEP~POST=${writeXml('ROOT', named.join(''))}`
}
