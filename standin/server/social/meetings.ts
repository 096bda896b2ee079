/*
 * Keeps a meeting, sent as JSON, with the visitor; one without a descr is refused, as is a missing
 * MEETING_INFO.
 */
import { done, type SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'

export const meetings: SessionAnswers = {
  'SocialComponentActionServlet SESS_MEETING'({ visitor, values: { MEETING_INFO } }) {
    const meeting = JSON.parse(MEETING_INFO ?? '{}')
    if (!meeting.descr) return errorReply.named('E', 'A meeting needs a subject.')
    visitor.meetings.push(meeting)
    return done
  },
}
