let isHeld = false

/**
 * From a lost session, or the begin of a sign-in, until its user stands on his first page only the login screens ask the server. What
 * else waits to be sent belongs to the user of before, and would be booked as the newcomer's.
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
}
