/** The one door to named texts on the device. */
export const ZynStorage = {
  /** Under the key rule: for this user and site, unless the key is one for all. Empty when there is none. */
  async getItem(_key: string): Promise<string> {
    throw new Error('ZynStorage is not there yet')
  },
  /** As it stands under that very key, at once. */
  getLocalItem(_key: string): string | null {
    throw new Error('ZynStorage is not there yet')
  },
  /** False when the device couldn't keep it; null removes it. */
  async setItem(_key: string, _value: string | null): Promise<boolean> {
    throw new Error('ZynStorage is not there yet')
  },
  async removeItem(_key: string): Promise<void> {
    throw new Error('ZynStorage is not there yet')
  },
  /** From now on this key is one for all users, until the next start. */
  addGlobalKey(_key: string): void {
    throw new Error('ZynStorage is not there yet')
  },
  /** Every stored key, as stored. */
  async getKeys(): Promise<string[]> {
    throw new Error('ZynStorage is not there yet')
  },
}
