import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { callMeeting, type Meeting } from '../../../wire/social/meetings.ts'
import { groupMembers } from '../../../wire/social/members.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { change } from '../../core/requests/change.ts'
import { text } from '../texts.ts'

/** Invites all members of a group. What isn't `called` can be tried once more: the user knows why. */
export async function callMembers(
  group: Pick<Group, 'id' | 'name'>,
  meeting: Pick<Meeting, 'subject' | 'start' | 'end'>,
  until: AbortSignal,
  called = (): void => {},
): Promise<void> {
  const manner = { busy: text.inviting, signal: until }
  const members = await ask(groupMembers, group.id, manner)
  const answer =
    members.kind === 'reply'
      ? await change(callMeeting, { ...meeting, calledAt: thisMinute(), members: members.reply }, { ...manner, unsure: text.maybeCalled })
      : members
  if (answer.kind === 'reply') {
    called()
    await ZynAlert.showAlert(fillIn(text.invited, group.name))
  } else if ('message' in answer) await ZynAlert.showAlert(answer.message)
}

export const thisMinute = (): number => new Date().setSeconds(0, 0)
