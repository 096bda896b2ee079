import type { Asked } from '../answers.ts'
import { errorReply } from '../errors.ts'
import type { Session, Visitor } from '../visitors.ts'
import type { StoredFile } from './attached.ts'

const place = (user: string): string => `users/${user.toLowerCase()}`

/** The picture that a user has given himself in this browser. */
export const ownPicture = (visitor: Visitor | undefined, user: string): StoredFile | undefined => visitor?.files.get(place(user))

/** Whose picture the file is to be that has come last. */
const meant = new WeakMap<Visitor, string>()

/** In two steps, as all files come: first the file, whose name is the code of a user, then the word that it is his picture. */
export function takeProfileImage({ visitor, values, content }: Asked, { user }: Session): string {
  const { isStoreUserImg, userFileName = '', userFileType } = values
  if (isStoreUserImg !== 'true') {
    visitor.received = content
    meant.set(visitor, userFileName)
    return content?.length ? '' : errorReply.named('E', `"${userFileName}.${userFileType}" is empty.`)
  }
  const { received } = visitor
  visitor.received = undefined
  if (!received) return errorReply.named('E', 'No picture has come.')
  if (meant.get(visitor)?.toLowerCase() !== user.code.toLowerCase())
    return errorReply.named('E', 'Everybody can only change his own picture.')
  visitor.files.set(place(user.code), { content: received, type: 'image/png' })
  return ''
}
