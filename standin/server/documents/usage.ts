/*
 * Makes up who has viewed a document, and enters this and the usage log under their actions.
 * Users, starts and lengths are all drawn from a seed made of the document's id, so nothing has to
 * be stored.
 */
import type { SessionAnswers } from '../answers.ts'
import { company } from '../readCompany.ts'
import { chance, seedOf } from '../records/chance.ts'
import { documentName } from './documentName.ts'
import { sendUsageLog } from './usageLog.ts'

const minute = 60_000

/** Each document has been looked at by some of the company's users, the same each time. */
function sendUsage({ visitor, values: { DOC_ID = '' } }: Parameters<SessionAnswers[string]>[0]): string {
  const seed = seedOf(DOC_ID)
  const since = new Date(2027, 0, 4, 8).getTime()
  const users = company.users.filter((_, index) => chance(seed, index, 0) < 0.5)
  const viewing = (user: number, time: number) => {
    // A chance of 0.5 gives a start 1080 minutes, or 18 hours, after the first moment, and a
    // length of 150,000 milliseconds.
    const start = since + Math.floor(chance(seed, user, time) * 36 * 60) * minute
    const length = Math.floor(chance(seed, time, user) * 5 * minute)
    return {
      START_TIME: start,
      END_TIME: start + length,
      ACTIVITIES: { start, pause: start + Math.floor(length / 2), end: start + length },
    }
  }
  const data = users.map(({ code, name }, index) => [code, { NAME: name, USAGE_DATA: [1, 2].map((time) => viewing(index, time)) }] as const)
  return JSON.stringify({ DOC_ID, DOC_NAME: documentName(visitor, DOC_ID), DATA: Object.fromEntries(data) })
}

export const usage: SessionAnswers = {
  'WebWXPDocumentHandlerServlet GET_DOC_USAGE': sendUsage,
  'WebWXPDocumentHandlerServlet GET_DOC_USAGE_DATA': sendUsageLog,
}
