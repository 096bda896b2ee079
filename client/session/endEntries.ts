import { openEntries } from '../../kit/openEntries.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'

/** Before the user leaves his workplace: what he has entered there is dropped only with his consent. False when he keeps it. */
export const mayEndEntries = async (): Promise<boolean> => !openEntries().length || ZynAlert.mayDrop()

/** Drops what the user has entered, once he has consented. False when something can't be left. */
export async function endEntries(): Promise<boolean> {
  for (const entry of openEntries()) if ((await entry.abort?.()) === false) return false
  return true
}
