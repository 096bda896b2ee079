import { hasPhone } from '../../bridges/phone/bridge.ts'
import { device, readDevice } from '../../bridges/phone/device.ts'
import { logged } from '../../kit/log.ts'
import { keyValueStore } from '../../kit/stores/keyValueStore.ts'

const key = 'deviceId'

let isAskedAgain = false

/** The id under which the server knows this device ("DEVICEID"): the phone's own, or one that a browser keeps. */
export async function fetchDeviceId(): Promise<string> {
  // A phone that was busy at the start is asked once more: under another id the server would take it for a stranger's.
  if (hasPhone() && !device.uuid && !isAskedAgain) {
    isAskedAgain = true
    await logged('deviceId', 'fetchDeviceId', readDevice)
  }
  if (device.uuid) return device.uuid
  const known = keyValueStore.get(key)
  if (known) return known
  const id = [...crypto.getRandomValues(new Uint8Array(16))].map((byte) => byte.toString(16).padStart(2, '0')).join('')
  keyValueStore.set(key, id)
  return id
}
