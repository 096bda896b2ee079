import { within } from '../../kit/within.ts'
import { callPhone, patience } from './bridge.ts'

/** What the phone says of itself; empty in a plain browser. */
export const device = { uuid: '', platform: '', model: '', version: '' }

/**
 * Once, when the phone is ready: the values are needed at once afterwards, in every address. An answer that comes too late for that
 * is taken all the same, and `taken` told.
 */
export async function readDevice(taken = (): void => {}): Promise<void> {
  const answer = callPhone('Device', 'getDeviceInfo').then((values) => {
    Object.assign(device, values)
    taken()
  })
  await within(patience, answer)
}
