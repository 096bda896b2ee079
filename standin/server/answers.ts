import type { Session, Visitor } from './visitors.ts'

/** One request: who sends it, and the values of its address and its form. */
export interface Asked {
  visitor: Visitor
  values: Record<string, string | undefined>
  /** What stands in the address behind a place that has names there. */
  names?: string[]
  /** The file that has come with it. */
  content?: Uint8Array<ArrayBuffer>
  /** The part of a file that is wanted: "bytes=1000-". */
  range?: string
}

export const actionOf = ({ ACTION, action = '' }: Asked['values']): string => ACTION ?? action

/** Servlet and action -> the reply's text. */
export type Answers = Record<string, (asked: Asked) => string>
/** The same for those who have signed in; a file is a reply of its own. */
export type SessionAnswers = Record<string, (asked: Asked, session: Session) => string | Response>

/** To a change that has been made. */
export const done = 'true'
