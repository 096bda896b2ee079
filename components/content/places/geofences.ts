import { errorText } from '../../../kit/log.ts'
import { onPage } from '../../../kit/window.ts'
import type { GeofenceEntry, GeofenceReply } from '../../../wire/fieldForce/places.ts'
import { belowServer, getHostURL } from '../../host/serverAddress.ts'

type Register = (action: string, entries: readonly GeofenceEntry[], ...answered: ((answer: unknown) => void)[]) => void

/** Only phones have fences. */
const findPhone = (): Register | undefined => (getHostURL() ? onPage<Register>('plugins.syncgeofence.syncgeofence') : undefined)

/** The image at an address, as "data:image/png;base64,…". */
export async function imageToDataUrl(url: string): Promise<string> {
  const reply = await fetch(/^[a-z]+:/i.test(url) ? url : belowServer(url), { credentials: 'include' })
  const image = await reply.blob()
  // Where there is no picture, words come.
  if (!reply.ok || !image.type.startsWith('image/')) throw new Error(`There is no image at ${url}.`)
  return new Promise((done, failed) => {
    const reader = new FileReader()
    reader.onload = () => done(String(reader.result))
    reader.onerror = () => failed(reader.error)
    reader.readAsDataURL(image)
  })
}

/** The device takes images as plain Base64. */
async function withImage(entry: GeofenceEntry): Promise<GeofenceEntry> {
  const image = await imageToDataUrl(entry.XMLData.imgURL)
  return { ...entry, XMLData: { ...entry.XMLData, imgURL: image.replace(/^data:[^,]*,/, '') } }
}

/** All entries go to the device once these have their images; with one missing, none does. */
async function register(entries: readonly GeofenceEntry[], withImages: number): Promise<void> {
  const phone = findPhone()
  if (!phone || !entries.length) return
  const say = (answer: unknown): void => console.log(`syncgeofence: ${errorText(answer)}`)
  try {
    const ready = await Promise.all(entries.slice(0, withImages).map(withImage))
    phone('syncgeofence', [...ready, ...entries.slice(withImages)], say, say)
  } catch (error) {
    console.error(`Exception in geofences: ${errorText(error)}`)
  }
}

/** Of a saved place the first entry alone has an image of its own. What the server says of it comes back at once. */
export function mapGeofenceReply({ status, geofence }: GeofenceReply): string {
  void register(geofence, 1)
  return String(status)
}

export function mapGeofenceListReply({ status, geofence }: GeofenceReply): unknown {
  void register(geofence, geofence.length)
  return status
}
