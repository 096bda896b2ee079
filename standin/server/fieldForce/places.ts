/*
 * Keeps a map of places for each user and answers the requests that list, save and delete them.
 * The first request that needs the places fills the user's map from the company's file; from then
 * on placesOf returns that same map, and saving and deleting change it directly. Places leave as
 * texts made by writePlace, while phones also get them as geofences.
 */
import type { GeofenceEntry, GeofenceReply, PlaceRecord } from '../../../wire/fieldForce/places.ts'
import type { SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import type { Session, Visitor } from '../visitors.ts'
import { fieldForceServlet, hasSome, rightsOf } from './fieldForce.ts'

const entered = new Date('2026-11-16T08:30:00Z')
const userPicture = ({ employee, name }: Session['user']): string =>
  `/vetra/CustomMenuImageServlet?${new URLSearchParams({ fldValue: employee, objName: 'users', docAttachType: 'Profile Image', ALT_FLD_VALUE: name })}`

/** Each user has his own, by their keys. */
function placesOf(visitor: Visitor, session: Session): Map<string, PlaceRecord> {
  const { user } = session
  const { places } = visitor.fieldForce
  const known = places.get(user.code)
  if (known) return known
  const { places: given = [] } = company.fieldForce
  // Somebody in emptyFor starts with an empty map. A place with a customer gets type "C" and the
  // customer's name, or his code when he is not found; one without gets "H" and the user's own
  // name, code and picture.
  const own = (hasSome(session) ? given : []).map(({ customer, descr, position, isInactive }, index): [string, PlaceRecord] => {
    const type = customer ? 'C' : 'H'
    const name = customer ? (recordsFor(visitor, 'customer').find(customer)?.cust_name ?? customer) : user.name
    return [
      `P-${index + 1}`,
      {
        pteId: `P-${index + 1}`,
        entityType: type,
        locationType: type,
        entityCode: customer ?? user.employee,
        entityDescr: name,
        geoPos: position,
        descr,
        imgUrl: customer ? '' : userPicture(user),
        recStat: isInactive ? 'N' : 'Y',
        addUser: user.code,
        addTerm: 'OFFICE',
        addDate: entered,
        chgUser: user.code,
        chgTerm: 'OFFICE',
        chgDate: entered,
        userId: user.code,
      },
    ]
  })
  const made = new Map(own)
  // The map must be stored before it is returned, or changes that callers make to it would be lost
  // with the request.
  places.set(user.code, made)
  return made
}

/** Times as the suite's server writes them. */
const writePlace = ({ addDate, chgDate, ...place }: PlaceRecord): string => {
  // A place that a client has saved came as JSON, where a date is a text, so it is made a Date
  // again first. 2026-11-16T08:30:00.000Z becomes "2026-11-16 08:30:00", in UTC.
  const write = (time: Date): string => new Date(time).toISOString().slice(0, 19).replace('T', ' ')
  return JSON.stringify({ ...place, addDate: write(addDate), chgDate: write(chgDate) })
}

/**
 * Each place is a JSON text of its own inside the JSON reply, so a reader has to parse twice.
 */
const listOf = (visitor: Visitor, session: Session): object => ({
  status: Object.fromEntries([...placesOf(visitor, session)].map(([key, place]) => [key, writePlace(place)])),
  userRights: rightsOf(session),
})

/** Phones tell their user when he comes near. */
function fenceAround({ pteId, descr, geoPos, entityCode }: PlaceRecord): GeofenceEntry {
  // The position must be latitude, comma, longitude; both parts stay texts.
  const [latitude, longitude] = geoPos.split(',')
  return {
    XMLData: { imgURL: '/vetra/images/menuImages/mob/place.png', id: pteId, title: descr, latitude, longitude, radius: 100, entityCode },
  }
}

const mayNot = (): string => errorReply.named('E', 'You may only look at these places.')

export const places: SessionAnswers = fieldForceServlet('PlacesServlet', {
  GET_PLACES: ({ visitor }, session) => listOf(visitor, session),
  SAVE_PLACE: ({ visitor }, session, place: PlaceRecord): string | GeofenceReply => {
    if (!rightsOf(session)) return mayNot()
    if (!place.entityCode) return errorReply.named('E', 'Say first whose place this is.')
    const own = placesOf(visitor, session)
    // Only a place without a key gets a new one, a step above the highest in use: P-1 and P-3 lead
    // to P-4. The 0 makes P-1 the first key of an empty map. Keys must be a number after two
    // characters, as slice(2) cuts those off.
    const pteId = place.pteId ?? `P-${Math.max(0, ...[...own.keys()].map((key) => Number(key.slice(2)))) + 1}`
    // The key, the user and the time of the change are set here, after the spread, so they replace
    // what the client sent for them.
    const saved = { ...place, pteId, chgUser: session.user.code, chgDate: new Date() }
    own.set(pteId, saved)
    return { status: writePlace(saved), geofence: [fenceAround(saved)] }
  },
  DELETE_PLACE: ({ visitor }, session, { pteId }: { pteId: string }) => {
    if (!rightsOf(session)) return mayNot()
    placesOf(visitor, session).delete(pteId)
    return listOf(visitor, session)
  },
  GET_GEOFENCES: ({ visitor }, session) => ({ status: 'success', geofence: [...placesOf(visitor, session).values()].map(fenceAround) }),
  GET_USER_INFO: (_, { user }) => ({ result: { UserInfo: { entityCode: user.employee, empName: user.name } } }),
})
