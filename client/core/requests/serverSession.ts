import { heldRequests } from './heldRequests.ts'
import { sessionLost } from './sessionCheck.ts'
import { holdsSession } from './sessionMark.ts'

/** Whether the server knows who is signed in here. `turned away`: not any more, and the user stands before the login screen. */
export type Standing = 'known' | 'no answer' | 'turned away'

/**
 * Who sends a request, where that isn't the user at his work: "newcomer" has been let in and isn't on his first page yet; "anybody"
 * stands for requests that the server answers whoever sends them.
 */
export type Sender = 'newcomer' | 'anybody'

let enter: (() => Promise<Standing>) | undefined

/** Has `work` asked before each request, for a user who has come in without a network. */
export const enterServerBy = (work: () => Promise<Standing>): void => {
  enter = work
}

export async function enterServer(sender?: Sender): Promise<Standing> {
  if (sender === 'anybody') return 'known'
  if (heldRequests.areHeld && sender !== 'newcomer') return 'turned away'
  if (await holdsSession()) return enter?.() ?? 'known'
  await sessionLost()
  return 'turned away'
}
