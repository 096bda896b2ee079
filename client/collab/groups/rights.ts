import type { Group } from '../../../wire/social/groups.ts'
import { session } from '../../core/session.ts'

/** Who is signed in, as his colleagues know him. */
export function me(): { id: string; name: string } {
  const { userID, empName, userName } = session.user
  return { id: userID, name: empName || userName }
}

/** The server names people by their codes, or by their numbers as employees. */
export function isMe(person: string): boolean {
  const { userID, empCode } = session.user
  return person.trim() !== '' && [userID, empCode].some((own) => own.trim().toLowerCase() === person.trim().toLowerCase())
}

export const isOwner = ({ owner }: Pick<Group, 'owner'>): boolean => isMe(owner)

export const mayPost = (group: Group): boolean =>
  group.mayPost === 'A' || (group.mayPost === 'O' && isOwner(group)) || (group.mayPost === 'M' && isMe(group.moderator))
