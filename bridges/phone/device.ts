import { within } from '../../kit/within.ts'
import { callPhone, patience } from './bridge.ts'

/** What the phone says of itself; empty in a plain browser. */
export const device = { uuid: '', platform: '', model: '', version: '' }

/**
 * Asks the phone for its values, which every address needs from then on. Fails when the plugin takes too long; the values are taken all
 * the same once they come, and `taken` is called.
 */
export async function readDevice(taken = (): void => {}): Promise<void> {
  const answer = callPhone('Device', 'getDeviceInfo').then((values) => {
    Object.assign(device, values)
    taken()
  })
  await within(patience, answer)
}
