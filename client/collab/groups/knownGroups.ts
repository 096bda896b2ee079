import { ofUser } from '../../../kit/ofUser.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { groupList } from '../../../wire/social/groups.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { isMe, isOwner } from './rights.ts'

/** As the server has last told them, in its order. `asked`, `told`: which of the requests was the last one, and which has told of them. */
const known = ofUser<{ groups: readonly Group[]; asked: number; told: number }>(() => ({ groups: [], asked: 0, told: 0 }))

export async function fetchGroups(signal?: AbortSignal): Promise<Answer<readonly Group[]>> {
  const state = known()
  const place = ++state.asked
  const answer = await ask(groupList, undefined, { busy: false, signal })
  // An answer that comes late tells of them as they were.
  if (answer.kind === 'reply' && place > state.told) Object.assign(state, { groups: answer.reply, told: place })
  return answer
}

/** One of them has changed. */
export function noteGroup(group: Group): void {
  known().groups = known().groups.map((one) => (one.id === group.id ? group : one))
}

export const allGroups = (): readonly Group[] => known().groups

/** Those that the list offers: one's own space isn't among them, and of those that rest only one's own. */
export const shownGroups = (): Group[] => allGroups().filter((group) => !isMe(group.id) && (group.isActive || isOwner(group)))
