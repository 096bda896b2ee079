/** The phone's answer on its network, "Good" where a hosted page has no phone; nothing when it can't be asked, which the user has then been told. */
export async function checkBandwidth(): Promise<string | undefined> {
  throw new Error('The gates are not there yet')
}

/** Once a run, outside hosted mode: asks the server for its greeting and hands on whether it came. */
export function checkIsNetworkActiveFirst(_answer: (reached: boolean) => void): void {
  throw new Error('The gates are not there yet')
}

/** The next sign-in checks again. */
export function forgetFirstNetworkCheck(): void {
  throw new Error('The gates are not there yet')
}
