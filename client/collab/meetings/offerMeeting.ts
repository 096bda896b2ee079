import type { Group } from '../../../wire/social/groups.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import { text } from '../texts.ts'
import { callMembers, thisMinute } from './callMembers.ts'
import { MeetingForm } from './MeetingForm.ts'

/** All members of a group, at once or later. */
export function offerMeeting(group: Pick<Group, 'id' | 'name'>, until: AbortSignal, button: Element): void {
  const options = [
    { text: text.startNow, run: () => callMembers(group, { subject: 'Meeting Now', start: thisMinute() }, until) },
    { text: text.scheduleLater, run: () => new MeetingForm(group, until).show() },
  ]
  new PopupOptions(text.meeting, options).show(until, button)
}
