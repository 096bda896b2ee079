import { logged } from '../../../kit/log.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { unlessEnded } from '../../../kit/within.ts'
import {
  allGeofences,
  allPlaces,
  deletePlace,
  isSignedOut,
  type PlaceRecord,
  readPlace,
  savePlace,
  userInfo,
} from '../../../wire/fieldForce/places.ts'
import { askServer, changeAtServer, type Failure, type HostAnswer, type HostChange } from '../../host/askServer.ts'
import { tellSignedOut } from '../../host/clientSession.ts'
import { mapGeofenceListReply, mapGeofenceReply, notRegistered } from './geofences.ts'

const unsure = 'No answer came: it may have worked all the same. The list shows what the server has.'

/** The server also says by its status that the session is over. */
async function readSession<Answer extends HostAnswer<{ status: unknown }> | HostChange<{ status: unknown } | undefined>>(
  asking: Promise<Answer>,
) {
  const askedAt = performance.now()
  const answer = await asking
  const isOver = answer.kind === 'reply' && isSignedOut(answer.reply)
  return isOver ? { kind: 'signed out' as const, message: 'Session timeout...', isTold: tellSignedOut(askedAt) } : answer
}

/** The place as the server has it now. What the answer doesn't repeat is as it was sent. */
function readSaved(place: PlaceRecord, answer: string): PlaceRecord {
  const said = readObject(answer)
  if (!said?.pteId) throw new Error('No place.')
  const values = Object.fromEntries(Object.entries(said).filter(([, value]) => value !== null && value !== ''))
  return readPlace({ ...readObject(JSON.stringify(place)), ...values })
}

/** The user's places on the server, and the fences around them on his phone. */
export const PlaceTimeEntityService = {
  getAllPTEData: (until: AbortSignal) => readSession(askServer(allPlaces, {}, until)),
  deletePTEData: (pteId: string, until: AbortSignal) => readSession(changeAtServer(deletePlace, { pteId }, unsure, until)),
  getUserInfo: (until: AbortSignal) => askServer(userInfo, {}, until),

  /** The place as the server has it now, where it says so. */
  async savePTEData(place: PlaceRecord, until: AbortSignal): Promise<HostChange<PlaceRecord | undefined>> {
    const answer = await readSession(changeAtServer(savePlace, place, unsure, until))
    if (answer.kind !== 'reply') return answer
    const { reply } = answer
    const saved = reply && logged('PlaceTimeEntityService', 'savePTEData', () => readSaved(place, mapGeofenceReply(reply)))
    return { kind: 'reply', reply: saved }
  },

  /** Renews all fences of the phone. Nothing, or why that failed. */
  async syncGeofences(until?: AbortSignal): Promise<Failure | undefined> {
    const answer = await readSession(askServer(allGeofences, {}, until))
    if (answer.kind !== 'reply') return answer
    const registering = new Promise<string | undefined>((registered) => mapGeofenceListReply(answer.reply, registered))
    const message = await unlessEnded(until, registering)
    return message || until?.aborted ? { message: message ?? notRegistered } : undefined
  },

  /** "A" add, "E" edit, "*" both. */
  getUserRights: (userRights: string): ReadonlySet<string> => new Set(userRights),
}
