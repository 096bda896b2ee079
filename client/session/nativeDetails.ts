import { askPhone, hasPhone } from '../../bridges/phone/bridge.ts'
import { getPrivateInfo, type NativeDetails, readNativeDetails } from '../../bridges/phone/privateInfo.ts'
import { logged } from '../../kit/log.ts'

/** What whoever gave out the phone has set in it; nothing where it doesn't say. Some phones take long: `callPhone` waits for them. */
export async function nativeDetails(ask = askPhone): Promise<NativeDetails[]> {
  if (!hasPhone()) return []
  return (await logged('MZLogin', 'getPrivateInfo', async () => readNativeDetails(await getPrivateInfo(ask)))) ?? []
}
