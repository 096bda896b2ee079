import { ofUser } from '../../../kit/ofUser.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { groupList } from '../../../wire/social/groups.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { isMe, isOwner } from './rights.ts'

/** As the server has last told them, in its order. */
const known = ofUser<{ groups: readonly Group[] }>(() => ({ groups: [] }))

export async function fetchGroups(signal?: AbortSignal): Promise<Answer<readonly Group[]>> {
  const answer = await ask(groupList, undefined, { busy: false, signal })
  if (answer.kind === 'reply') known().groups = answer.reply
  return answer
}

/** One of them has changed. */
export function noteGroup(group: Group): void {
  known().groups = known().groups.map((one) => (one.id === group.id ? group : one))
}

export const allGroups = (): readonly Group[] => known().groups

/** Those that the list offers: one's own space isn't among them, and of those that rest only one's own. */
export const shownGroups = (): Group[] => allGroups().filter((group) => !isMe(group.id) && (group.isActive || isOwner(group)))
