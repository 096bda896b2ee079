import { writeXml } from '../../kit/xml.ts'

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

/** A picture from the camera, or from the disk of a computer that has none. */
export const picture = (): Promise<string> =>
  new Promise((taken, cancelled) => {
    const choice = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', capture: 'environment' })
    choice.onchange = () => taken(URL.createObjectURL(choice.files![0]!))
    choice.oncancel = () => cancelled('No image selected.')
    choice.click()
  })

export const open = (url: string): boolean => globalThis.open(url) !== null

/** Browsers show no stored file at its own address. */
export async function showFile(address: string): Promise<void> {
  open(URL.createObjectURL(await (await fetch(address)).blob()))
}
