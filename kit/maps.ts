import { fillTemplate } from './fillTemplate.ts'
import { logged } from './log.ts'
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
 * The services that draw places, name them and find them. Whoever builds the client sets theirs, with the key that they have given him;
 * as it comes, the map is that of the stand-in server.
 */
const { MAP_KEY = '', MAP_TILES = '/vetra/maps/tiles/{z}/{x}/{y}.svg' } = import.meta.env
const { MAP_ADDRESS = '/vetra/maps/address?lat={lat}&lon={lon}', MAP_SEARCH = '/vetra/maps/search?q={text}' } = import.meta.env

const longestWait = 10_000

async function askService(address: string, values: Record<string, string | number>): Promise<unknown> {
  const known: typeof values = { ...values, key: MAP_KEY }
  const whole = fillTemplate(address, '{x}', (name) => (name in known ? encodeURIComponent(known[name]!) : undefined))
  const reply = await fetch(whole, { signal: AbortSignal.timeout(longestWait) })
  if (!reply.ok) throw new Error(`The map service answers ${reply.status}.`)
  return reply.json()
}

/** Services write their numbers as texts, too. Where they know nothing, something else comes. */
function readPlace(found: unknown): NamedPlace[] {
  const { lat, lon, display_name } = (found ?? {}) as Record<string, unknown>
  const place = { lat: Number.parseFloat(String(lat)), lon: Number.parseFloat(String(lon)), address: String(display_name ?? '') }
  return Number.isFinite(place.lat) && Number.isFinite(place.lon) && place.address ? [place] : []
}

/** The address of a place; nothing where there is none, or no service that knows it. */
export const findAddress = async ({ lat, lon }: Place): Promise<string | undefined> =>
  logged('maps', 'findAddress', async () => readPlace(await askService(MAP_ADDRESS, { lat, lon }))[0]?.address)

/** Places whose names fit the text; nothing when they can't be looked for now. */
export const findPlaces = async (text: string): Promise<NamedPlace[] | undefined> =>
  logged('maps', 'findPlaces', async () => ((await askService(MAP_SEARCH, { text })) as unknown[]).flatMap(readPlace))

/** Makes a map of an element. What draws it comes with the first one. */
export async function openMap(area: HTMLElement, manner: MapManner): Promise<StreetMap> {
  const { StreetMap } = await import('./StreetMap.ts')
  return new StreetMap(
    area,
    fillTemplate(MAP_TILES, '{x}', (name) => (name === 'key' ? encodeURIComponent(MAP_KEY) : undefined)),
    manner,
  )
}
