import { unlessEnded } from '../../../kit/within.ts'
import { heldRequests } from './heldRequests.ts'
import { sessionLost, sessionTold } from './sessionCheck.ts'
import { holdsSession } from './sessionMark.ts'

/** Whether the server knows who is signed in here. `turned away`: the session is over, and the user stands before the login screen. */
export type Standing = 'known' | 'no answer' | 'turned away'

/**
 * Who sends a request, where that isn't the user at his work: "newcomer" has been let in and isn't on his first page yet; "anybody"
 * stands for requests that the server answers whoever sends them.
 */
export type Sender = 'newcomer' | 'anybody'

let enter: ((isPatient: boolean) => Promise<Standing>) | undefined

/** Has `work` asked before each request, for a user who has come in without a network. */
export const enterServerBy = (work: (isPatient: boolean) => Promise<Standing>): void => {
  enter = work
}

interface Asking {
  sender?: Sender
  unattended?: boolean
  patient?: boolean
  /** Nobody waits for the request any more: then the session has no answer. */
  signal?: AbortSignal
}

/**
 * Whether a request may leave. The answer for a user who is turned away comes when he has read so; an `unattended` request gets it at once.
 * `patient`: nobody waits at the screen, so a sign-in that has begun is waited for to its end.
 */
export const enterServer = async (asking: Asking = {}): Promise<Standing> =>
  (await unlessEnded(asking.signal, findStanding(asking))) ?? 'no answer'

async function findStanding({ sender, unattended, patient = false }: Asking): Promise<Standing> {
  if (sender === 'anybody') return 'known'
  if (heldRequests.areHeld && sender !== 'newcomer') return 'turned away'
  const isHeld = await holdsSession()
  const standing = isHeld ? await (enter?.(patient) ?? 'known') : 'turned away'
  if (!isHeld) void sessionLost()
  if (standing === 'turned away' && !unattended) await sessionTold()
  return standing
}
