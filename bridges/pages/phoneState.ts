import { errorText } from '../../kit/log.ts'
import { elementOf, readXml, textOf } from '../../kit/texts/xml.ts'
import { within } from '../../kit/within.ts'
import { checkBandwidth } from '../phone/bandwidth.ts'
import { hasPhone } from '../phone/bridge.ts'
import { getCurrentLatLong } from '../phone/position.ts'

interface LatLongPosition {
  latitude: number
  longitude: number
}

/** The plugin reports its failures as any other answer: they have no position in them. */
async function askPlugin(): Promise<LatLongPosition> {
  const reply = await getCurrentLatLong()
  const root = readXml(reply)
  if (!root || !elementOf(root, 'LATITUDE')) throw new Error(reply)
  const read = (name: string): number => Number.parseFloat(textOf(root, name)) || 0
  return { latitude: read('LATITUDE'), longitude: read('LONGITUDE') }
}

const askBrowser = (): Promise<LatLongPosition> =>
  new Promise((done, failed) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => done({ latitude, longitude }),
      ({ message }) => failed(new Error(message)),
    ),
  )

/** Components hear of a position, and nothing of a failure, which goes to the log. */
function getCurrentLatLongPosition(callback: (position: LatLongPosition) => void): void {
  const failed = (error: unknown): void => console.error(`Exception in getCurrentLatLongPosition: [${errorText(error)}]`)
  void (hasPhone() ? askPlugin() : askBrowser()).then(callback, failed)
}

/** In milliseconds: a component that waits for its network has nothing to show. */
const longestMeasure = 10_000

/** False on a poor network. */
function checkNetwork(callback: (isGood: boolean) => void): void {
  const answered = hasPhone() ? within(longestMeasure, checkBandwidth()) : Promise.resolve('')
  void answered.then(
    (answer) => callback(!answer.includes('POOR')),
    () => callback(false),
  )
}

/** Where the phone is, and what network it has. */
export const phoneState = { getCurrentLatLongPosition, checkNetwork }
