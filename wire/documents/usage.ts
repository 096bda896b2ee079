import { checkNull } from '../../kit/texts/checkNull.ts'
import { type JsonObject, objectsIn, readEach } from '../../kit/texts/jsonValues.ts'
import type { Exchange } from '../exchange.ts'
import { readListJson, readReplyJson } from '../jsonReply.ts'
import { documentServlet } from './documentPath.ts'

/** Something that happened while a document was open. */
interface Moment {
  name: string
  at: number
}

/** Somebody has looked at a document: from when until when, in milliseconds, and what he did there. */
export interface Viewing {
  start: number
  end: number
  activities: readonly Moment[]
}

export interface DocumentUser {
  id: string
  name: string
  viewings: readonly Viewing[]
}

export interface DocumentUsage {
  document: string
  users: readonly DocumentUser[]
}

/** What doesn't say when it was can't be shown; the others can. */
const isTimed = (...times: number[]): boolean => times.every(Number.isFinite)

const readMoments = (given: unknown): Moment[] =>
  Object.entries(Object(given) as JsonObject)
    .map(([name, at]) => ({ name, at: Number(at) }))
    .filter(({ at }) => isTimed(at))

const readViewing = ({ START_TIME, END_TIME, ACTIVITIES }: JsonObject): Viewing => ({
  start: Number(START_TIME),
  end: Number(END_TIME),
  activities: readMoments(ACTIVITIES),
})

const readUser = ([id, { NAME, USAGE_DATA }]: [string, JsonObject]): DocumentUser => ({
  id: id.trim(),
  name: String(NAME ?? '').trim(),
  viewings: objectsIn(USAGE_DATA)
    .map(readViewing)
    .filter(({ start, end }) => isTimed(start, end)),
})

/** Who has looked at a document. */
export const documentUsage: Exchange<{ id: string }, DocumentUsage> = {
  needs: 'proof',
  method: 'GET',
  path: documentServlet(),
  parameters: ({ id }) => ({ ACTION: 'GET_DOC_USAGE', DOC_ID: id }),
  read(text) {
    const { DOC_NAME, DATA } = readReplyJson(text, 'DOC_NAME', 'DATA') ?? {}
    return { document: String(DOC_NAME ?? ''), users: readEach('users', Object.entries(Object(DATA)), readUser) }
  },
}

/** Somebody has looked at a document, as the log of all viewings has it. */
export interface LoggedViewing {
  /** The code of the user. */
  user: string
  userName: string
  document: string
  /** The ending of its name: "MP4". */
  type: string
  start: number
  end: number
  /** How long he has looked at it, in milliseconds. */
  total: number
  /** What he did there, in its order. */
  events: readonly Moment[]
}

/** An event stands alone under each number. */
const readEvents = (given: unknown): LoggedViewing['events'] =>
  Object.entries(Object(given) as JsonObject)
    .sort(([one], [other]) => Number(one) - Number(other))
    .flatMap(([, event]) => readMoments(event))

function readLogged(one: JsonObject): LoggedViewing {
  const [start, end, total] = [Number(one.START_TIME), Number(one.END_TIME), Number(one.TOTAL_TIME)]
  if (!isTimed(start, end, total)) throw new Error('Nobody knows when it was.')
  return {
    user: checkNull(one.USER_ID as string).trim(),
    userName: String(one.USER_NAME ?? ''),
    document: String(one.DOC_NAME ?? ''),
    type: String(one.FILE_TYPE ?? ''),
    start,
    end,
    total,
    events: readEvents(one.DETAIL_USAGE_DATA),
  }
}

/** Who has looked at any of these documents, viewing by viewing. */
export const usageLog: Exchange<{ ids: readonly string[] }, LoggedViewing[]> = {
  needs: 'proof',
  method: 'GET',
  path: documentServlet(),
  parameters: ({ ids }) => ({ ACTION: 'GET_DOC_USAGE_DATA', DOC_IDS: ids.join(',') }),
  read: (text) => readEach('viewings', readListJson(text, 'DATA'), readLogged),
}
