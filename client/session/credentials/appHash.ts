import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { getPrivateInfo, readNativeDetails } from '../../../bridges/phone/privateInfo.ts'
import { logged } from '../../../kit/log.ts'

/** By this, phones find the text messages that are meant for this app; empty where there is none. */
export async function appHash(): Promise<string> {
  if (!hasPhone()) return ''
  const details = await logged('MZLogin', 'getPrivateInfo', async () => readNativeDetails(await getPrivateInfo()))
  return details?.findLast(({ app_hash }) => app_hash)?.app_hash ?? ''
}
