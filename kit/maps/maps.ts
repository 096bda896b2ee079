import { logged } from '../log.ts'
import { fillTemplate } from '../texts/fillTemplate.ts'
import type { MapManner, StreetMap } from './StreetMap.ts'

/** In degrees. */
export interface Place {
  lat: number
  lon: number
}

export interface NamedPlace extends Place {
  /** As the map service writes it, the street first: "Gartenstraße 8, München". */
  address: string
}

/**
 * The services that draw places, name them, find them and know how high they lie. Whoever builds the client sets theirs, with the key
 * that they have given him; as it comes, the map is that of the stand-in server.
 */
const { MAP_KEY = '', MAP_TILES = '/vetra/maps/tiles/{z}/{x}/{y}.svg' } = import.meta.env
const { MAP_HEIGHT = '/vetra/maps/height?lat={lat}&lon={lon}' } = import.meta.env
const { MAP_ADDRESS = '/vetra/maps/address?lat={lat}&lon={lon}', MAP_SEARCH = '/vetra/maps/search?q={text}' } = import.meta.env

const longestWait = 10_000

/** What a service says. `status` is that of its reply, or "no network". */
export type Found<Value> = { kind: 'found'; value: Value } | { kind: 'nothing' } | { kind: 'failed'; status: string }

/** `read` gives nothing where the reply holds no answer. */
async function askService<Value>(
  what: string,
  address: string,
  values: Record<string, string | number>,
  read: (reply: unknown) => Value | undefined,
): Promise<Found<Value>> {
  let status = 'no network'
  const answer = await logged('maps', what, async () => {
    const known: typeof values = { ...values, key: MAP_KEY }
    const whole = fillTemplate(address, '{x}', (name) => (name in known ? encodeURIComponent(known[name]!) : undefined))
    const reply = await fetch(whole, { signal: AbortSignal.timeout(longestWait) })
    status = String(reply.status)
    if (!reply.ok) throw new Error(`The map service answers ${status}.`)
    return { value: read(await reply.json()) }
  })
  if (!answer) return { kind: 'failed', status }
  return answer.value === undefined ? { kind: 'nothing' } : { kind: 'found', value: answer.value }
}

/** Services write their numbers as texts, too. Where they know nothing, something else comes. */
function readPlace(found: unknown): NamedPlace[] {
  const { lat, lon, display_name } = (found ?? {}) as Record<string, unknown>
  const place = { lat: Number.parseFloat(String(lat)), lon: Number.parseFloat(String(lon)), address: String(display_name ?? '') }
  return Number.isFinite(place.lat) && Number.isFinite(place.lon) && place.address ? [place] : []
}

export const askAddress = ({ lat, lon }: Place): Promise<Found<string>> =>
  askService('findAddress', MAP_ADDRESS, { lat, lon }, (reply) => readPlace(reply)[0]?.address)

/** The address of a place; nothing where there is none, or no service that knows it. */
export async function findAddress(place: Place): Promise<string | undefined> {
  const found = await askAddress(place)
  return found.kind === 'found' ? found.value : undefined
}

/** How high a place lies, in metres, as the service writes it. */
export const askHeight = ({ lat, lon }: Place): Promise<Found<string>> =>
  askService('findHeight', MAP_HEIGHT, { lat, lon }, (reply) => {
    const { elevation } = (reply ?? {}) as { elevation?: unknown }
    return Number.isFinite(Number.parseFloat(String(elevation))) ? String(elevation) : undefined
  })

/** Places whose names fit the text; nothing when they can't be looked for now. */
export async function findPlaces(text: string): Promise<NamedPlace[] | undefined> {
  const found = await askService('findPlaces', MAP_SEARCH, { text }, (reply) => (reply as unknown[]).flatMap(readPlace))
  return found.kind === 'found' ? found.value : undefined
}

/** Makes a map of an element. What draws it comes with the first one. */
export async function openMap(area: HTMLElement, manner: MapManner): Promise<StreetMap> {
  const { StreetMap } = await import('./StreetMap.ts')
  return new StreetMap(
    area,
    fillTemplate(MAP_TILES, '{x}', (name) => (name === 'key' ? encodeURIComponent(MAP_KEY) : undefined)),
    manner,
  )
}
