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
  /**
   * What the client is about to do decides how much a reply must prove.
   *
   * "proof": it lets go of something then: of an entry, a photo or an answer that waits on the phone, of a text that stands nowhere else, of
   * what the phone has kept; or it lets somebody in, or tells that something is done. `read` throws unless the reply shows that it may, by
   * what was asked for or by a yes (`yesOrNo.ts`).
   *
   * "answer": it goes on, and asks anew for what it shows. It is enough that the server has answered and hasn't said no.
   */
  needs: 'proof' | 'answer'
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
  /** A server needn't have heard of it: its 404 says that there is nothing. */
  mayLack?: true
  /** What a phone keeps where an empty reply says that there is nothing. Else it goes on with what it has kept before. */
  nothing?: string
  /** Whether a phone keeps a reply in the place of the one before; it does so with all of them where this is missing. */
  keeps?(text: string): boolean
  /** The reply quotes what was said elsewhere: the server's own words count only where nothing else stands there. */
  isLog?: true
  /** Answers that only this exchange has, and that would else say no; nothing for all others. */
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
 * For changes whose answer may bring something, and needn't: whoever wants that asks the server for it then. Not for those that need proof,
 * where an answer without it proves nothing.
 */
export const orNothing = <Args, Reply>(change: Omit<Change<Args, Reply>, 'needs'>): Change<Args, Reply | undefined> => ({
  ...change,
  needs: 'answer',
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
