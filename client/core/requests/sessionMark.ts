import { serverName } from '../serverName.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import type { Answer } from './ask.ts'

/** Whose session a server has, for all pages of this device: they share it, and a page can outlive its user. */
interface Mark {
  user: string
  /** He is signing in. Until then the server has answered, or nobody knows whether it has let him in. */
  until?: number
}

const longestAnswer = 30_000
/** For another sign-in that is under way. */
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

/** For whom this page sends. */
interface Place {
  server: string
  /** The names under which the server knows him; for who has no session of his own, also the name of whoever has it. */
  users: readonly string[]
  isSignedIn: boolean
}
let place: Place | undefined
let signIns = 0

/**
 * Sends a sign-in. The session counts as this user's from before the request leaves, for nobody knows when it arrives: pages of
 * others wait. A refusal gives the session back to whoever had it. `acceptedAs`: the code of the user whom the server has let in.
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
  // A server that fails, or whose answer is lost, may have let him in before.
  const isRefused = accepted === undefined && answer.kind !== 'not sent' && (answer.kind !== 'failed' || answer.status === 200)
  if (ZynStorage.getLocalItem(keyOf(server)) === asked)
    write(server, isRefused ? before : JSON.stringify({ user: accepted ?? user } satisfies Mark))
  if (accepted !== undefined && turn === signIns) place = { server, users: [accepted, user], isSignedIn: true }
  return answer
}

/** Who works without a sign-in of his own, or until it can be sent, lives by the session that is there: until another user takes it. */
export function joinSession(users: string[], server: string): void {
  signIns++
  place = { server, users: [...users, readMark(server)?.user ?? []].flat(), isSignedIn: false }
}

export function hasSession(user: string, server: string): boolean {
  const mark = readMark(server)
  return mark !== undefined && isAmong([user], mark.user)
}

/** The page's user has gone. */
export function leaveSession(): void {
  signIns++
  place = undefined
}

/** Whether the server takes this page for that of its user. Waits while somebody else is signing in. */
export async function holdsSession(): Promise<boolean> {
  if (!place) return true
  const { server, users, isSignedIn } = place
  const mark = await settledMark(server, users)
  if (mark) return isAmong(users, mark.user)
  if (isSignedIn) write(server, JSON.stringify({ user: users[0]! } satisfies Mark))
  return true
}

/** Somebody else has signed in since, or is about to. */
export function isReplaced(): boolean {
  const mark = place && readMark(place.server)
  return mark !== undefined && !isAmong(place!.users, mark.user)
}

/** Whether there is a session that this page's user may end. */
export const ownsSession = (): boolean => place?.isSignedIn !== false && !isReplaced()
