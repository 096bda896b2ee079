import type { Change } from '../exchange.ts'
import { readYes } from '../yesOrNo.ts'
import type { Entity } from './people.ts'

/** A meeting of everybody in a group; the times in milliseconds. */
export interface Meeting {
  subject: string
  start: number
  /** Missing: it begins now, and ends when it ends. */
  end?: number
  calledAt: number
  members: readonly Entity[]
}

const writeMeeting = ({ subject, start, end, calledAt, members }: Meeting): string =>
  JSON.stringify({
    descr: subject,
    meetingDate: String(start),
    sessionTime: end === undefined ? 'N' : 'A',
    security: 'P',
    sessionState: 'P',
    sessionType: 'M',
    metEndTime: String(end ?? ''),
    currentStatus: 'I',
    statusDate: String(calledAt),
    participant: members.map(({ id, name }) => ({ ptName: name, ptId: id, ptRole: 'I' })),
  })

export const callMeeting: Change<Meeting, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path: '/vetra/SocialComponentActionServlet',
  body: 'where long',
  parameters: (meeting) => ({ action: 'SESS_MEETING', MEETING_INFO: writeMeeting(meeting) }),
  read: readYes,
}
