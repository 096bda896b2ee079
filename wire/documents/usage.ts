import { readObject } from '../../kit/texts/readObject.ts'
import type { Exchange } from '../exchange.ts'
import { documentServlet } from './documentPath.ts'

/** Somebody has looked at a document: from when until when, in milliseconds, and what he did there. */
export interface Viewing {
  start: number
  end: number
  activities: readonly { name: string; at: number }[]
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

type Given = Record<string, unknown>

const readViewing = ({ START_TIME, END_TIME, ACTIVITIES }: Given): Viewing => ({
  ...{ start: Number(START_TIME), end: Number(END_TIME) },
  activities: Object.entries(Object(ACTIVITIES)).map(([name, at]) => ({ name, at: Number(at) })),
})

const readUser = ([id, { NAME, USAGE_DATA }]: [string, Given]): DocumentUser => ({
  ...{ id: id.trim(), name: String(NAME ?? '').trim() },
  viewings: Array.isArray(USAGE_DATA) ? USAGE_DATA.map(readViewing) : [],
})

/** Who has looked at a document. */
export const documentUsage: Exchange<{ id: string }, DocumentUsage> = {
  method: 'GET',
  path: documentServlet(),
  parameters: ({ id }) => ({ ACTION: 'GET_DOC_USAGE', DOC_ID: id }),
  read(text) {
    const reply = readObject(text)
    if (!reply) throw new Error('No usage of a document.')
    return { document: String(reply.DOC_NAME ?? ''), users: Object.entries(Object(reply.DATA) as Record<string, Given>).map(readUser) }
  },
}
