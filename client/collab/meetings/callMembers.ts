import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { callMeeting, type Meeting } from '../../../wire/social/meetings.ts'
import { groupMembers } from '../../../wire/social/members.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { text } from '../texts.ts'

/** Invites all members of a group. What isn't `called` can be tried once more: the user knows why. */
export async function callMembers(
  group: Pick<Group, 'id' | 'name'>,
  meeting: Pick<Meeting, 'subject' | 'start' | 'end'>,
  until: AbortSignal,
  called = (): void => {},
): Promise<void> {
  const manner = { busy: text.inviting, mayGoOn: true, signal: until }
  const members = await ask(groupMembers, group.id, manner)
  const answer: Answer<unknown> =
    members.kind === 'reply' ? await ask(callMeeting, { ...meeting, calledAt: thisMinute(), members: members.reply }, manner) : members
  if (answer.kind === 'reply') {
    called()
    await ZynAlert.showAlert(fillIn(text.invited, group.name))
  } else if ('message' in answer) {
    const isUnknown = members.kind === 'reply' && answer.kind === 'failed' && answer.isLost
    await ZynAlert.showAlert(isUnknown ? text.maybeCalled : answer.message)
  }
}

export const thisMinute = (): number => new Date().setSeconds(0, 0)
