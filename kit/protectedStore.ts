/**
 * Credentials: the key can't be exported, the device keeps only ciphertext, and what was read stays in memory while the page lives.
 * Without a secure page nothing outlives the page.
 */
export const protectedStore = {
  async get(_key: string): Promise<string | undefined> {
    throw new Error('protectedStore is not there yet')
  },
  /** False when it is kept in memory only. */
  async set(_key: string, _value: string): Promise<boolean> {
    throw new Error('protectedStore is not there yet')
  },
  async remove(_key: string): Promise<void> {
    throw new Error('protectedStore is not there yet')
  },
  async keys(): Promise<string[]> {
    throw new Error('protectedStore is not there yet')
  },
}
