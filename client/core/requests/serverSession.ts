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

let enter: ((isUnattended: boolean) => Promise<Standing>) | undefined

/** Has `work` asked before each request, for a user who has come in without a network. */
export const enterServerBy = (work: (isUnattended: boolean) => Promise<Standing>): void => {
  enter = work
}

/**
 * Whether a request may leave. The answer for a user who is turned away comes when he has read so; an `unattended` request gets it at once.
 */
export async function enterServer({ sender, unattended }: { sender?: Sender; unattended?: boolean } = {}): Promise<Standing> {
  if (sender === 'anybody') return 'known'
  if (heldRequests.areHeld && sender !== 'newcomer') return 'turned away'
  const isHeld = await holdsSession()
  const standing = isHeld ? await (enter?.(unattended === true) ?? 'known') : 'turned away'
  if (!isHeld) void sessionLost()
  if (standing === 'turned away' && !unattended) await sessionTold()
  return standing
}
