import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { documentName } from '../documents/documentName.ts'
import { errorReply } from '../errors.ts'
import type { Session } from '../visitors.ts'
import { colleaguesOf } from './Colleagues.ts'

/** Each entry ends with its kind: only a ", " behind that parts two, for names may hold one. */
const readEntries = (text: string): string[] => (text === '[]' ? [] : text.slice(1, -1).split(/(?<=_[UGC]), /))

/** The post comes to each group, and to the space of each person. */
function share({ visitor, values }: Asked, { user }: Session): string {
  const entries = readEntries(values.groupSet ?? '[]')
  if (!entries.length) return errorReply.named('E', 'Please choose whom to share it with.')
  const colleagues = colleaguesOf(visitor)
  const ids = (values.DocIds ?? '').split(',').filter(Boolean)
  const names = values.DocNames?.slice(1, -1).split(', ') ?? []
  const documents = ids.map((id, index) => {
    const name = names[index] ?? documentName(visitor, id)
    return { id, name, type: name.split('.').at(-1) ?? '', url: '' }
  })
  for (const entry of entries) {
    const place = entry.slice(entry.lastIndexOf('~') + 1, -2)
    colleagues.write({ group: place, user, message: values.postData ?? '', documents })
  }
  return done
}

export const sharing: SessionAnswers = { 'SocialComponentActionServlet Share': share }
