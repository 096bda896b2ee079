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

/** `unseen`: the server is where the user works in another page, and stays there until he comes back to this one. */
type Entrance = (isPatient: boolean) => Promise<Standing | 'unseen'>
let enter: Entrance | undefined

/** Has `work` asked before each request: whether the server knows its user here, and where he works. */
export const enterServerBy = (work: Entrance): void => {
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

const pageChange = (): Promise<unknown> => new Promise((resolve) => document.addEventListener('visibilitychange', resolve, { once: true }))

async function findStanding(asking: Asking): Promise<Standing> {
  const { sender, unattended, patient = false } = asking
  if (sender === 'anybody') return 'known'
  if (heldRequests.areHeld && sender !== 'newcomer') return 'turned away'
  const isHeld = await holdsSession()
  const standing = isHeld ? await (enter?.(patient) ?? 'known') : 'turned away'
  if (standing === 'unseen') {
    if (unattended) return 'no answer'
    // He finds what he has asked for when he is back. Until then another one may have signed in.
    await pageChange()
    return findStanding(asking)
  }
  if (!isHeld) void sessionLost()
  if (standing === 'turned away' && !unattended) await sessionTold()
  return standing
}
