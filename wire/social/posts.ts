import { readXml, writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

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

/** A thousand of them may come at once, so each is gone through once only. */
function readPost(element: Element): Post {
  const said = new Map([...element.children].map((child) => [child.nodeName, child.textContent ?? '']))
  const word = (name: string): string => said.get(name)?.trim() ?? ''
  return {
    id: element.getAttribute('id')?.trim() ?? '',
    isDisabled: element.getAttribute('disabled')?.toUpperCase() === 'Y',
    owner: word('owner'),
    ownerName: word('owner_name'),
    message: said.get('message') ?? '',
    date: word('date'),
    documents: [...element.getElementsByTagName('attachment')].map(readDocument),
    mayDelete: word('delete').toUpperCase() === 'Y',
  }
}

/** The newest first. */
function readPosts(text: string): Post[] {
  const root = readXml(text)
  if (root?.nodeName !== 'Root') throw new Error('No posts.')
  return [...root.getElementsByTagName('post')].map(readPost)
}

/** In the order of their elements, which older clients count. */
export const writePosts = (posts: readonly Post[]): string =>
  writeXml(
    'Root',
    posts
      .map(({ id, owner, ownerName, message, date, documents, isDisabled, mayDelete }) =>
        writeXml(
          'post',
          writeXml('owner', writeText(owner)) +
            writeXml('message', writeText(message)) +
            writeXml('date', writeText(date)) +
            writeXml('attachments', documents.map(({ name, ...about }) => writeXml('attachment', writeText(name), about)).join('')) +
            writeXml('owner_name', writeText(ownerName)) +
            writeXml('delete', mayDelete ? 'Y' : 'N'),
          { id, disabled: isDisabled ? 'Y' : 'N' },
        ),
      )
      .join(''),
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
  method: 'POST',
  path,
  body: 'none',
  parameters: ({ from, range, ...place }) => ({ action: 'GET_POSTS_BETWEEN', FROM: String(from), RANGE: String(range), ...placed(place) }),
  read: readPosts,
}

/** All at once, for large screens. */
export const allPosts: Exchange<PostPlace, Post[]> = { method: 'GET', path, parameters: placed, read: readPosts }

/** Those that have come since; all, where there was none. */
export const newPosts: Exchange<PostPlace & { last: string }, Post[]> = {
  method: 'POST',
  path,
  body: 'none',
  parameters: ({ last, ...place }) => ({ action: 'GET_NEW_POSTS', LAST_POST_ID: last, ...placed(place) }),
  read: readPosts,
}
