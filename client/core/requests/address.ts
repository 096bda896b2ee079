import { device } from '../../../bridges/phone/device.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { session } from '../session.ts'
import { refreshPosition } from './position.ts'

export const withQuery = (url: string, query: string): string => (query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url)

/** Where a page of the server lies: a path below it, or a whole address. Nothing else is opened. */
export const serverPage = (address: string): string | undefined =>
  address.startsWith('/') ? session.server.hostUrl + address : /^https?:\/\//i.exec(address)?.input

/** Where the user stands, as the server is told it. Empty: nobody knows. */
export type SentPosition = Readonly<Partial<Record<'CURRENT_GEO_POS' | 'CURRENT_GEO_POS_NAME' | 'GEOPOS_ACCURACY', string>>>

/** Nothing where the server wants no position, or the phone gives none. */
export function lastPosition(): SentPosition | undefined {
  const { GEO_POS_OPTION, geoPosStatus, currentGeoPos, currentGeoPosName, geoPosAccuracy } = session.position
  if (!geoPosStatus || GEO_POS_OPTION === '0') return undefined
  return { CURRENT_GEO_POS: currentGeoPos, CURRENT_GEO_POS_NAME: currentGeoPosName, GEOPOS_ACCURACY: geoPosAccuracy }
}

/** The address as it is sent: below the server, with the device and its position. */
export function prepareUrl(given: string | null | undefined, server = session.server.hostUrl, position = lastPosition()): string {
  const url = checkNull(given).trim()
  // Files are fetched as they lie; some servers take a query for another file.
  if (url.endsWith('.xml')) return url
  void refreshPosition()
  return withQuery(url.startsWith('/') ? server + url : url, queryText({ DEVICEUUID: device.uuid, ...position }))
}
