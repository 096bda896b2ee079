import { errorText } from '../../../kit/log.ts'
import { readFile } from '../../../kit/readFile.ts'
import { onPage } from '../../../kit/window.ts'
import { within } from '../../../kit/within.ts'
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
  return readFile(image, 'DATA_URL')
}

export const notRegistered = 'Your phone doesn’t know these places yet. Please try again later.'

/** In a poor network an image may never come. */
const patience = 20_000

/** The device takes images as plain Base64. */
async function withImage(entry: GeofenceEntry): Promise<GeofenceEntry> {
  const image = await within(patience, imageToDataUrl(entry.XMLData.imgURL))
  return { ...entry, XMLData: { ...entry.XMLData, imgURL: image.replace(/^data:[^,]*,/, '') } }
}

/** All entries go to the device once these have their images; with one missing, none does. Gives back why it doesn't have them. */
async function register(entries: readonly GeofenceEntry[], withImages: number): Promise<string | undefined> {
  const phone = findPhone()
  if (!phone) return 'This device can’t tell when you come near a place.'
  if (!entries.length) return undefined
  const say = (answer: unknown): void => console.log(`syncgeofence: ${errorText(answer)}`)
  try {
    const ready = await Promise.all(entries.slice(0, withImages).map(withImage))
    phone('syncgeofence', [...ready, ...entries.slice(withImages)], say, say)
    return undefined
  } catch (error) {
    console.error(`Exception in geofences: ${errorText(error)}`)
    return notRegistered
  }
}

/** Of a saved place the first entry alone has an image of its own. What the server says of it comes back at once. */
export function mapGeofenceReply({ status, geofence }: GeofenceReply): string {
  void register(geofence, 1)
  return String(status)
}

/** `registered` hears later why the device doesn't have them, or nothing once it does. */
export function mapGeofenceListReply({ status, geofence }: GeofenceReply, registered?: (problem?: string) => void): unknown {
  void register(geofence, geofence.length).then(registered)
  return status
}
