import { writeXml } from '../../kit/texts/xml.ts'

/** The same phone at every start in this browser. */
export function deviceId(): string {
  const key = 'standinPhone'
  const id = localStorage.getItem(key) ?? Array.from({ length: 4 }, () => Math.random().toString(16).slice(2, 6)).join('-')
  localStorage.setItem(key, id)
  return id
}

export const bandwidth = (): string => (navigator.onLine ? 'GOOD' : 'POOR')

/** The native side's layout; a failure is a text without it. */
export const position = (): Promise<string> =>
  new Promise((tell) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, altitude, accuracy } }) =>
        tell(
          writeXml('POSITION', {
            LATITUDE: String(latitude),
            LONGITUDE: String(longitude),
            ALTITUDE: String(altitude ?? ''),
            ACCURACY: String(accuracy),
            CURRENT_ADDRESS: '',
          }),
        ),
      ({ message }) => tell(message),
    ),
  )

export const open = (url: string): boolean => globalThis.open(url) !== null
