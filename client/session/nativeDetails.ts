import { hasPhone } from '../../bridges/phone/bridge.ts'
import { getPrivateInfo, type NativeDetails, readNativeDetails } from '../../bridges/phone/privateInfo.ts'
import { logged } from '../../kit/log.ts'

/** What whoever gave out the phone has set in it; nothing where it doesn't say. */
export async function nativeDetails(): Promise<NativeDetails[]> {
  if (!hasPhone()) return []
  return (await logged('MZLogin', 'getPrivateInfo', async () => readNativeDetails(await getPrivateInfo()))) ?? []
}
