import { writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readListXml, writeListXml } from '../xmlReply.ts'

export interface PostDocument {
  id: string
  name: string
  /** The ending of its name. */
  type: string
  /** Empty for the address that all documents have. */
  url: string
}

/** What somebody has written into a group. */
export interface Post {
  id: string
  /** The code of the user who has written it. */
  owner: string
  ownerName: string
  message: string
  /** As the server writes it. */
  date: string
  documents: readonly PostDocument[]
  /** Taken back: it stays where it was, and nothing can be done with it. */
  isDisabled: boolean
  mayDelete: boolean
}

const readDocument = (element: Element): PostDocument => ({
  id: element.getAttribute('id')?.trim() ?? '',
  name: element.textContent?.trim() ?? '',
  type: element.getAttribute('type')?.trim() ?? '',
  url: element.getAttribute('url')?.trim() ?? '',
})

/** Servers give the parts of a post names of their own: their order tells which is which. */
function readPost(element: Element): Post {
  const [owner, message, date, documents, ownerName, mayDelete] = element.children
  const word = (part: Element | undefined): string => part?.textContent?.trim() ?? ''
  return {
    id: element.getAttribute('id')?.trim() ?? '',
    isDisabled: element.getAttribute('disabled')?.toUpperCase() === 'Y',
    owner: word(owner),
    ownerName: word(ownerName),
    message: message?.textContent ?? '',
    date: word(date),
    documents: [...(documents?.children ?? [])].map(readDocument),
    mayDelete: word(mayDelete).toUpperCase() === 'Y',
  }
}

/** The newest first. */
export const readPosts = (text: string): Post[] => readListXml(text, 'post').map(readPost)

const writePart = (inside: string): string => writeXml('part', inside)

export const writePosts = (posts: readonly Post[]): string =>
  writeListXml(
    posts.map(({ id, owner, ownerName, message, date, documents, isDisabled, mayDelete }) => {
      const files = documents.map(({ name, ...about }) => writeXml('file', writeText(name), about)).join('')
      const parts = [writeText(owner), writeText(message), writeText(date), files, writeText(ownerName), mayDelete ? 'Y' : 'N']
      return writeXml('post', parts.map(writePart).join(''), { id, disabled: isDisabled ? 'Y' : 'N' })
    }),
  )

/** Where posts are: in a group, or in the space of one person, whose code is that of the group. */
export interface PostPlace {
  group: string
  isSpace?: boolean
}

const path = '/vetra/CollabGetGroupPostsServlet'
const placed = ({ group, isSpace }: PostPlace) => ({ GROUP_ID: group, ...(isSpace && { MENU: 'MySpace', USER_ID: group }) })

/** `from` counts from 1. Fewer than `range` are the last ones. */
export const somePosts: Exchange<PostPlace & { from: number; range: number }, Post[]> = {
  needs: 'proof',
  method: 'POST',
  path,
  body: 'none',
  parameters: ({ from, range, ...place }) => ({ action: 'GET_POSTS_BETWEEN', FROM: String(from), RANGE: String(range), ...placed(place) }),
  read: readPosts,
}

/** All at once, for large screens. */
export const allPosts: Exchange<PostPlace, Post[]> = { needs: 'proof', method: 'GET', path, parameters: placed, read: readPosts }

/** The posts that have come after `last`; all, where that is empty. */
export const newPosts: Exchange<PostPlace & { last: string }, Post[]> = {
  needs: 'proof',
  method: 'POST',
  path,
  body: 'none',
  parameters: ({ last, ...place }) => ({ action: 'GET_NEW_POSTS', LAST_POST_ID: last, ...placed(place) }),
  read: readPosts,
}
