import type { QueryValues } from '../kit/requests/queryText.ts'
import type { ServerError } from './refusal.ts'

/** Who asks: what many requests tell the server beside their own parameters. */
export interface Caller {
  userCode: string
  application: string
  profile: string
  /** The parameters that identify the session to the server, none in hosted mode; callers send them unchanged. */
  common: Record<string, string>
  interface: 'MOBILE' | 'BROWSER'
}

/** One request and its reply. Nothing outside this room builds a query or reads a reply. */
interface Contract<Args, Reply> {
  method: 'GET' | 'POST'
  /** Below the server's address, or a whole address. */
  path: string | ((args: Args) => string)
  /**
   * Where the parameters travel: in the body, or else in the address; "where long" in the body only when the address can't hold them, "both" in
   * the body, and in the address, too, as long as that can hold them.
   */
  body?: 'form' | 'both' | 'where long' | 'none'
  /** A file that is the body itself, or the form of which it is a part. */
  content?(args: Args): Blob | FormData
  parameters(args: Args, caller: Caller): QueryValues
  /** Throws when the text is something else. */
  read(text: string): Reply
  /** Errors that only replies of this kind have; those that all have are found without it. Such a reply may also have news for the user. */
  errors?(text: string): ServerError[] | undefined
  /** Words by which such a reply also says that the session has run out. */
  sessionOver?: string
  /** Whether a page is the reply. For other exchanges it is an error: the login of a guest network comes in place of any answer. */
  isReply?(page: string): boolean
  /** What a phone keeps where an empty reply says that there is nothing. Else it goes on with what it has kept before. */
  nothing?: string
  /** An empty text is no answer to this change. */
  needsWords?: true
  /** Answers that only this change has, and that would else say no; nothing for all others. */
  readOwn?(text: string): Reply | undefined
}

/** Asks the server for something: whoever gets no answer may ask again. */
export interface Exchange<Args, Reply> extends Contract<Args, Reply> {
  /** It changes something, too, but what is sent twice is done once: the server answers as to any change. */
  changes?: 'once'
}

/**
 * Changes something at the server: sent twice, it may be done twice. Whoever sends it learns what has become of it, or that nobody knows.
 * What a wizard or an open record only notes for its session is no change, and neither is what repeats safely by itself, as finishing does.
 */
export interface Change<Args, Reply> extends Contract<Args, Reply> {
  changes: true
}

/**
 * What was answered without a refusal is done, also where the answer lacks what it could bring: whoever needs that then asks the server for
 * it.
 */
export const orNothing = <Args, Reply>(change: Change<Args, Reply>): Change<Args, Reply | undefined> => ({
  ...change,
  read(text) {
    try {
      return change.read(text)
    } catch {
      return undefined
    }
  },
})

/** For exchanges that a function makes. */
export const changing = <Args, Reply>(exchange: Exchange<Args, Reply>): Change<Args, Reply> => ({ ...exchange, changes: true })

export type AnyExchange<Args, Reply> = Exchange<Args, Reply> | Change<Args, Reply>
