/** The signed-in user's one socket. */
export const ZynPushChannel = {
  open(_server: string, _userCode: string): void {
    throw new Error('The push channel is not there yet')
  },
  close(): void {
    throw new Error('The push channel is not there yet')
  },
}
