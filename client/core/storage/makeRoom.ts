import { debug } from '../../../kit/log.ts'

/** Deletes what can be fetched again (lists, searches, images), for a transaction that finds no room. True when something has gone. */
type Spare = () => Promise<boolean>
const spares = new Set<Spare>()

/** Each room that keeps such things adds a function that deletes them. What work without a network needs is never among them. */
export const canSpare = (letGo: Spare): void => void spares.add(letGo)

/** True when something has gone, so that another try may succeed. */
export async function makeRoom(): Promise<boolean> {
  const gone = await Promise.all([...spares].map((letGo) => letGo().catch(() => false)))
  debug(`makeRoom: ${gone.filter(Boolean).length} of ${gone.length}`)
  return gone.includes(true)
}
