let isHeld = false

/**
 * While requests are held, only the login screens ask the server: from the start, a lost session or the begin of a sign-in until the user
 * stands on his first page. Other requests that wait belong to the user before him, and would be booked as his.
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
