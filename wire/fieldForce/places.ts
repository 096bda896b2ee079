import { type JsonObject, readEach, textIn } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import type { Change, Exchange } from '../exchange.ts'
import { shortObject } from '../words.ts'
import { fieldForceChange, fieldForceExchange } from './servlet.ts'

/** A place that matters to the user: his own home, or a customer's door. */
export interface PlaceRecord {
  /** Missing as long as the place isn't saved. */
  pteId?: string
  /** Whose it is: "H" the user's own, "C" a customer's. Both are always the same. */
  entityType: 'H' | 'C'
  locationType: 'H' | 'C'
  entityCode: string
  entityDescr: string
  /** "latitude,longitude"; "0,0" as long as nobody knows it. */
  geoPos: string
  descr: string
  /** A path on the server; empty when there is no picture. */
  imgUrl: string
  addUser: string
  addTerm: string
  addDate: Date
  chgUser: string
  chgTerm: string
  chgDate: Date
  userId: string
  /** "Y" while it serves. */
  recStat: string
}

/** A fence around a place, as the device takes it. What else it holds goes there untouched. */
export interface GeofenceEntry {
  XMLData: { imgURL: string; [more: string]: unknown }
}

interface PlacesReply {
  status: unknown
  places: PlaceRecord[]
  /** "A" add, "E" edit, "*" both. */
  userRights: string
}

/** "2019-05-10 12:30:00" is a time in UTC. */
function readTime(given: unknown): Date {
  const text = String(given ?? '')
  const blank = text.lastIndexOf(' ')
  const time = new Date(blank < 0 ? text : `${text.slice(0, blank)}T${text.slice(blank + 1)}Z`)
  if (Number.isNaN(time.getTime())) throw new Error(`No time: "${text}".`)
  return time
}

/** Throws at one that can't be read. Databases keep no empty text: a place whose description was taken out has none. */
export function readPlace(given: JsonObject | undefined): PlaceRecord {
  if (typeof given?.descr !== 'string' && !given?.pteId) throw new Error('No place.')
  const text = (name: keyof PlaceRecord): string => textIn(given[name])
  const type = given.entityType === 'H' ? 'H' : 'C'
  return {
    ...given,
    pteId: text('pteId') || undefined,
    entityType: type,
    locationType: type,
    entityCode: text('entityCode'),
    entityDescr: text('entityDescr'),
    geoPos: text('geoPos') || '0,0',
    descr: text('descr').trim(),
    imgUrl: text('imgUrl'),
    recStat: text('recStat') || 'Y',
    addUser: text('addUser'),
    addTerm: text('addTerm'),
    addDate: readTime(given.addDate),
    chgUser: text('chgUser'),
    chgTerm: text('chgTerm'),
    chgDate: readTime(given.chgDate),
    userId: text('userId'),
  }
}

/** The session has ended meanwhile. */
export const isSignedOut = (reply: { status?: unknown } | undefined): boolean => reply?.status === 'error'

/** Each place lies there as its own text. */
function readPlaces({ status, userRights }: JsonObject): PlacesReply {
  if (isSignedOut({ status })) return { status, places: [], userRights: '' }
  if (!(status instanceof Object)) throw new Error('No places.')
  const given = Object.values(status).map((json) => readObject(String(json)))
  return { status, places: readEach('places', given, readPlace), userRights: textIn(userRights) }
}

/** `status` as it comes, for whoever knows what it says. */
export interface GeofenceReply {
  status: unknown
  geofence: GeofenceEntry[]
}

const readGeofences = ({ status, geofence }: JsonObject): GeofenceReply => ({ status, geofence: Array.isArray(geofence) ? geofence : [] })

const servlet = 'PlacesServlet'

/** Here "error" is no failure, but the end of the session. */
const readOver =
  <Reply>(read: (reply: JsonObject) => Reply) =>
  (text: string): Reply | undefined => {
    const reply = shortObject(text)
    return reply && isSignedOut(reply) ? read(reply) : undefined
  }

const exchange = <Args extends object, Reply>(action: string, read: (reply: JsonObject) => Reply): Exchange<Args, Reply> => ({
  ...fieldForceExchange<Args, Reply>(servlet, action, read),
  readOwn: readOver(read),
})
const change = <Args extends object, Reply>(action: string, read: (reply: JsonObject) => Reply): Change<Args, Reply> => ({
  ...fieldForceChange<Args, Reply>(servlet, action, read),
  readOwn: readOver(read),
})

/** For a user without places the server may send an empty reply. */
export const allPlaces = exchange<object, PlacesReply>('GET_PLACES', (reply) =>
  readPlaces(Object.keys(reply).length ? reply : { status: {} }),
)
/** The places that remain come back, where the server says more than yes. */
export const deletePlace = change<{ pteId: string }, PlacesReply | undefined>('DELETE_PLACE', (reply) =>
  reply.status instanceof Object || isSignedOut(reply) ? readPlaces(reply) : undefined,
)
/** The place as it was saved comes back as JSON, with the fences that it changes. */
export const savePlace = change<PlaceRecord, GeofenceReply>('SAVE_PLACE', readGeofences)
export const allGeofences = exchange<object, GeofenceReply>('GET_GEOFENCES', (reply) => {
  if (Object.keys(reply).length && !('geofence' in reply || isSignedOut(reply))) throw new Error('No fences.')
  return readGeofences(reply)
})

export const userInfo = fieldForceExchange<object, { entityCode: string; empName: string }>(servlet, 'GET_USER_INFO', ({ result }) => {
  const { entityCode, empName } = (result as { UserInfo: JsonObject }).UserInfo
  return { entityCode: textIn(entityCode), empName: textIn(empName) }
})
