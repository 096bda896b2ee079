import { serverName } from '../serverName.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import type { Answer } from './ask.ts'

/** Who is signed in at a server. All pages of this device share that session, and a page can outlive its user. */
interface Mark {
  user: string
  /** The user's sign-in has been sent. At this time at the latest nobody waits for the server's answer any more. */
  until?: number
  /** When the server let the user in. */
  since?: number
}

const longestAnswer = 30_000
/** How long a sign-in waits for the sign-in of another user. */
const longestTurn = 15_000
const pause = 200

const keyOf = (server: string): string => `SIGNED_IN@${serverName(server) || location.host.toLowerCase()}`

function readMark(server: string): Mark | undefined {
  try {
    const mark: Partial<Mark> | null = JSON.parse(ZynStorage.getLocalItem(keyOf(server)) ?? 'null')
    return typeof mark?.user === 'string' ? { ...mark, user: mark.user } : undefined
  } catch {
    return undefined
  }
}

const write = (server: string, text: string | null): void => void ZynStorage.setItem(keyOf(server), text)

/** A clock that was put back must keep nobody waiting. */
const isAsked = ({ until = 0 }: Mark): boolean => until > Date.now() && until <= Date.now() + longestAnswer

/** Phones begin a name with a capital as they like. */
const isAmong = (users: readonly string[], user: string): boolean => users.some((one) => one.toLowerCase() === user.toLowerCase())

/** The mark once no other user is signing in. */
async function settledMark(server: string, users: readonly string[], longest = longestAnswer): Promise<Mark | undefined> {
  for (const end = performance.now() + longest; ; ) {
    const mark = readMark(server)
    if (!mark || !isAsked(mark) || isAmong(users, mark.user) || performance.now() > end) return mark
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
}

/** For which user this page sends its requests, and to which server. */
interface Place {
  server: string
  /** The user's names at the server. */
  users: readonly string[]
  isSignedIn: boolean
  /** The session that a page has joined is its user's, under whichever name. The next one of that name may be a colleague's. */
  joined?: Mark
}
let place: Place | undefined
let signIns = 0

const isHis = ({ users, joined }: Place, { user, since }: Mark): boolean =>
  isAmong(users, user) || (user === joined?.user && since === joined.since)

/**
 * Sends a sign-in. The session counts as this user's before the request leaves, for nobody knows when it arrives: until the answer,
 * pages of other users wait. A refusal gives the session back to the user who had it. `acceptedAs` gives the code of the user whom the
 * server has let in, or nothing.
 */
export async function signInAs<Reply>(
  user: string,
  server: string,
  send: () => Promise<Answer<Reply>>,
  acceptedAs: (reply: Reply) => string | undefined,
): Promise<Answer<Reply>> {
  const turn = ++signIns
  await settledMark(server, [user], longestTurn)
  const before = ZynStorage.getLocalItem(keyOf(server))
  const asked = JSON.stringify({ user, until: Date.now() + longestAnswer } satisfies Mark)
  write(server, asked)
  const answer = await send()
  const accepted = answer.kind === 'reply' ? acceptedAs(answer.reply) : undefined
  // A server that fails, or whose answer is lost, may have let the user in before.
  const isRefused = accepted === undefined && answer.kind !== 'not sent' && (answer.kind !== 'failed' || answer.status === 200)
  if (ZynStorage.getLocalItem(keyOf(server)) === asked)
    write(server, isRefused ? before : JSON.stringify({ user: accepted ?? user, since: Date.now() } satisfies Mark))
  if (accepted !== undefined && turn === signIns) place = { server, users: [accepted, user], isSignedIn: true }
  return answer
}

/** For pages without a login of their own, and for users who have come in without a network: the page sends until another user signs in. */
export function joinSession(users: string[], server: string): void {
  signIns++
  place = { server, users, isSignedIn: false, joined: readMark(server) }
}

export function hasSession(user: string, server: string): boolean {
  const mark = readMark(server)
  return mark !== undefined && isAmong([user], mark.user)
}

/** After a sign-out: the page belongs to nobody. */
export function leaveSession(): void {
  signIns++
  place = undefined
}

/** Whether the session is that of this page's user, so that the page may send. Waits while another user is signing in. */
export async function holdsSession(): Promise<boolean> {
  const asking = place
  if (!asking) return true
  const { server, users, isSignedIn } = asking
  const mark = await settledMark(server, users)
  if (mark) return isHis(asking, mark)
  if (isSignedIn) write(server, JSON.stringify({ user: users[0]! } satisfies Mark))
  return true
}

/** Tells the present session from those before it, also where another page of this device has begun it. */
export const sessionName = (): string => `session ${(place && readMark(place.server)?.since) ?? ''}`

/** Whether another user has signed in since, or is signing in now. */
export function isReplaced(): boolean {
  const mark = place && readMark(place.server)
  return mark !== undefined && !isHis(place!, mark)
}

/** Whether this page's user has a session of his own at the server, which he may end. */
export const ownsSession = (): boolean => place?.isSignedIn !== false && !isReplaced()
