import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { readList } from '../../../kit/texts/lists.ts'

/** Keys that a device adds by hand: "[a, b]" or "a,b". */
export const readKeyList = (text: string | null): string[] => {
  const list = checkNull(text)
  return readList(list.includes('[') ? list.slice(1, -1) : list)
}

/** Keys that are stored once for all users of the device; every other key belongs to a user and his site. */
export const globalKeys = new Set([
  ...['hostUrl', 'apkVersion', 'USERNAME', 'PASSWORD', 'curConnection', 'clientLogoPath', 'SYNC_DATA_DATE', 'MAX_DCR_DATE'],
  ...['SYSTEM_DATE', 'SYNC_FROM_SERVER', 'SYSTEM_DISP_DATE', 'registerIdOrDeviceToken', 'CURR_CONN_ID', 'Preference', 'BUILD_NO'],
  ...['userEntityDescrId', 'GEO_POS_OPTION', 'counter', 'DESCDETAILS', 'SAVEPASSWORD', 'userName', 'LAST_DCR_DATE_DISP'],
  ...['APPL_DATE_FORMAT', 'curUserName', 'APPL_DATETIME_FORMAT'],
  ...['checkData', '_CHECK_', 'themeColor', 'siteCode', 'conApplNm', 'enterprise', 'profileID', 'signedOut'],
  ...readKeyList(keyValueStore.get('localStoreageKeys')),
])

/**
 * How further keys for all users begin: which objects a user can work with offline, and whose session a server has. They are read at once,
 * whoever has signed in, and however.
 */
const families = ['OFFLINE-OBJ-', 'SIGNED_IN@']

export const isGlobalKey = (key: string): boolean => globalKeys.has(key) || families.some((start) => key.startsWith(start))
