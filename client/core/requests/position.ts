import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { getCurrentLatLong, getGPSStatus } from '../../../bridges/phone/position.ts'
import { errorText, logged } from '../../../kit/log.ts'
import { shared } from '../../../kit/shared.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { readXml, textOf } from '../../../kit/texts/xml.ts'
import { within } from '../../../kit/within.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { onPhone, session } from '../session.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { text } from '../texts.ts'

const longestAddress = 250

/** At most six decimals and no needless zero: 18.5204303 is 18.52043, half a degree is .5. */
function degrees(value: number): string {
  if (!Number.isFinite(value)) throw new Error(text.positionUnavailable)
  return String(Number(value.toFixed(6))).replace(/^(-?)0(?=\.)/, '$1')
}

const positionText = (latitude: number, longitude: number): string => `${degrees(latitude)}, ${degrees(longitude)}`

/** Keeps what the phone's position plugin reports; texts that hold no position are its own messages and change nothing. */
export async function getCurrentLatLongPosition(reply: string): Promise<void> {
  if (!reply.includes('<LATITUDE>')) return
  try {
    const root = readXml(reply)
    if (!root) throw new Error(text.positionUnavailable)
    const position = positionText(Number.parseFloat(textOf(root, 'LATITUDE')), Number.parseFloat(textOf(root, 'LONGITUDE')))
    const read = (name: string): string => checkNull(textOf(root, name).trim())
    const values = {
      CURRENT_GEO_POS: position,
      CURRENT_GEO_POS_NAME: read('CURRENT_ADDRESS').slice(0, longestAddress),
      GEOPOS_ACCURACY: read('ACCURACY'),
    }
    session.position.currentGeoPos = values.CURRENT_GEO_POS
    session.position.currentGeoPosName = values.CURRENT_GEO_POS_NAME
    session.position.geoPosAccuracy = values.GEOPOS_ACCURACY
    for (const [key, value] of Object.entries(values)) {
      ZynStorage.addGlobalKey(key)
      await ZynStorage.setItem(key, value)
    }
  } catch (error) {
    ZynAlert.showOnce(`${text.positionUnreadable}${errorText(error)}`)
  }
}

/** Asks the web view for its position. Undefined: the position is known now; a number: the reason why it isn't. */
export function getCurrentLocation(): Promise<number | undefined> {
  const service = navigator.geolocation
  if (!service) return Promise.resolve(0)
  return new Promise((answer) => {
    service.getCurrentPosition(
      ({ coords }) => {
        session.position.currentGeoPos = positionText(coords.latitude, coords.longitude)
        answer(undefined)
      },
      ({ code }) => answer(code),
      { timeout: 30_000, maximumAge: 60_000 },
    )
  })
}

/** Where the server wants to know it. Runs beside the requests: the next one tells where the user is by then. */
export const refreshPosition = shared(async () => {
  if (session.position.GEO_POS_OPTION === '0') return
  // Without a satellite in sight the phone may stay silent; a later request asks again.
  await logged('position', 'refreshPosition', () => within(60_000, refresh()))
})

async function refresh(): Promise<void> {
  // Where a phone can't say it, its position is found all the same: records would keep that of the morning.
  if (onPhone() && hasPhone() && (await isGPSOn().catch(() => false))) session.position.geoPosStatus = true
  if (session.position.geoPosStatus) await askPosition()
}

/** The browser of a phone has no plugin for it. */
export async function askPosition(): Promise<void> {
  if (onPhone() && hasPhone()) await getCurrentLatLongPosition(await getCurrentLatLong())
  else await getCurrentLocation()
}

const isGPSOn = async (): Promise<boolean> => (await getGPSStatus()).trim().toLowerCase() === 'true'
