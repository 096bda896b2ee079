import { debug } from '../../../kit/log.ts'

/** What can be fetched again, and is given up when a transaction finds no room: lists, searches, images. */
type Spare = () => Promise<boolean>
const spares = new Set<Spare>()

/** Rooms that keep such things say how to let them go. True when there was something. What offline work needs is never among them. */
export const canSpare = (letGo: Spare): void => void spares.add(letGo)

/** True when something has gone, so that another try may succeed. */
export async function makeRoom(): Promise<boolean> {
  const gone = await Promise.all([...spares].map((letGo) => letGo().catch(() => false)))
  debug(`makeRoom: ${gone.filter(Boolean).length} of ${gone.length}`)
  return gone.includes(true)
}
