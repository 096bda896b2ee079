import { askPhone } from './bridge.ts'

/** What the phone says of itself; empty in a plain browser. */
export const device = { uuid: '', platform: '', model: '', version: '' }

/** Once, when the phone is ready: the values are needed at once afterwards, in every address. */
export async function readDevice(): Promise<void> {
  Object.assign(device, await askPhone('Device', 'getDeviceInfo'))
}
