import { device } from '../../bridges/phone/device.ts'
import { isOnline } from '../../bridges/phone/network.ts'
import { debug } from '../../kit/log.ts'
import { storeGeofenceRecords } from '../../wire/geofenceRecords.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import { ask } from '../core/requests/ask.ts'
import { text } from '../core/texts.ts'

/** Sends the server the places where the phone has been. The phone keeps its notes, so nothing is lost where that fails. */
export async function getGeoFenceRecord(records: string, source: string): Promise<void> {
  if (records === 'false') {
    debug('No GeoFence Record found')
    return
  }
  if (!isOnline()) return ZynAlert.showAlert(text.poorNetwork)
  const answer = await ask(storeGeofenceRecords, { records, device: device.uuid, source }, { busy: false })
  if ('message' in answer) await ZynAlert.showAlert(`Error :getGeoFenceRecord :: ${answer.message}`)
}
