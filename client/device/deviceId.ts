import { device } from '../../bridges/phone/device.ts'
import { keyValueStore } from '../../kit/keyValueStore.ts'

const key = 'deviceId'

/** The id under which the server knows this device ("DEVICEID"): the phone's own, or one that a browser keeps. */
export async function fetchDeviceId(): Promise<string> {
  if (device.uuid) return device.uuid
  const known = keyValueStore.get(key)
  if (known) return known
  const id = [...crypto.getRandomValues(new Uint8Array(16))].map((byte) => byte.toString(16).padStart(2, '0')).join('')
  keyValueStore.set(key, id)
  return id
}
