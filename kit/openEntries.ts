/** Something in which its user enters: a page, a screen of the component host, a form over one. */
export interface EntryHolder {
  /** Whether he has entered something that would be lost with it. */
  readonly hasEntry?: boolean
  /** Drops the entry of a user who has consented; false when that didn't work, and it must stay. */
  abort?(): Promise<boolean>
}

const holders = new Set<EntryHolder>()

/** What is entered there counts from now on, also while it is out of sight, until the returned function is called. */
export function holdEntry(holder: EntryHolder): () => void {
  holders.add(holder)
  return () => holders.delete(holder)
}

/** Where something stands half entered, in the client and in the component host. */
export const openEntries = (): EntryHolder[] => [...holders].filter(({ hasEntry }) => hasEntry)

/** Its user goes: at once where he has entered nothing, else only when `ask` has his consent to drop that. */
export async function leaveEntry(holder: EntryHolder | undefined, ask: () => Promise<boolean>, leave: () => void): Promise<void> {
  if (!holder?.hasEntry || ((await ask()) && (await holder.abort?.()) !== false)) leave()
}
