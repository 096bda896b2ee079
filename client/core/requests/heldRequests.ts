import { within } from '../../../kit/within.ts'

let isHeld = false
/** What is being changed at the server. */
const changes = new Set<Promise<unknown>>()
const longestChange = 15_000

/**
 * While requests are held, only the login screens ask the server: from the start, a lost session, the begin of a sign-in or of a move to another
 * site until the user stands on his first page. Other requests that wait belong to the user or site before, and would be booked for the new one.
 */
export const heldRequests = {
  hold(): void {
    isHeld = true
  },
  release(): void {
    isHeld = false
  },
  get areHeld(): boolean {
    return isHeld
  },
  /** For changes that leave: `settle` waits for them. */
  async answered<Answer>(change: Promise<Answer>): Promise<Answer> {
    changes.add(change)
    return change.finally(() => changes.delete(change))
  },
  /** Holds requests, and waits for what has left before: the server books it for the place that it knows when it reads it. */
  async settle(): Promise<void> {
    isHeld = true
    await within(longestChange, Promise.allSettled(changes)).catch(() => {})
  },
}
