let isHeld = false

/**
 * While requests are held, only the login screens ask the server: from a lost session, or the begin of a sign-in, until the new user
 * stands on his first page. What else waits to be sent belongs to the user of before, and would be booked as the new one's.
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
