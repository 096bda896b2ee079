import { device } from '../../../bridges/phone/device.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { session } from '../session.ts'
import { refreshPosition } from './position.ts'

export const withQuery = (url: string, query: string): string => (query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url)

/** Where a page of the server lies: a path below it, or a whole address. Nothing else is opened. */
export const serverPage = (address: string): string | undefined =>
  address.startsWith('/') ? session.server.hostUrl + address : /^https?:\/\//i.exec(address)?.input

/** The address as it is sent: below the server, with the device and its last position. */
export function prepareUrl(given: string | null | undefined, server = session.server.hostUrl): string {
  const url = checkNull(given).trim()
  // Files are fetched as they lie; some servers take a query for another file.
  if (url.endsWith('.xml')) return url
  const { GEO_POS_OPTION, geoPosStatus, currentGeoPos, currentGeoPosName, geoPosAccuracy } = session.position
  const located = geoPosStatus && GEO_POS_OPTION !== '0'
  if (GEO_POS_OPTION !== '0') void refreshPosition()
  const position = { CURRENT_GEO_POS: currentGeoPos, CURRENT_GEO_POS_NAME: currentGeoPosName, GEOPOS_ACCURACY: geoPosAccuracy }
  return withQuery(url.startsWith('/') ? server + url : url, queryText({ DEVICEUUID: device.uuid, ...(located && position) }))
}
