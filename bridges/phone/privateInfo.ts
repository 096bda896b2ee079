import { checkNull } from '../../kit/texts/checkNull.ts'
import { askPhone } from './bridge.ts'

/** What whoever gave out the phone has set in it. */
export interface NativeDetails {
  /** The server's address; while there is one, users don't choose another. */
  url?: string
  app_id?: string
  app_hash?: string
}

export const getPrivateInfo = async (ask = askPhone): Promise<string> => String(await ask('PrivateInfo', 'getPrivateInfo'))

/** Objects in an array, bare or under "DETAILS"; any other answer says nothing. */
export function readNativeDetails(text: string): NativeDetails[] {
  if (!checkNull(text).trim()) return []
  const answer: unknown = JSON.parse(text)
  const list = Array.isArray(answer) ? answer : (answer as { DETAILS?: unknown } | null)?.DETAILS
  return Array.isArray(list) ? list.filter((one) => typeof one === 'object' && one !== null).map(withoutNull) : []
}

const withoutNull = (details: Record<string, unknown>): NativeDetails =>
  Object.fromEntries(Object.entries(details).map(([name, value]) => [name, typeof value === 'string' ? checkNull(value) : '']))
