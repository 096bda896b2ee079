/** Named data sets that the server lets a phone keep. */
export const ZynDMHandler = {
  /** Which of them the user may have, and which objects work without a network. Asked after each sign-in that has reached the server. */
  getDataModelLog(): Promise<void> {
    throw new Error('getDataModelLog is not there yet')
  },
}
