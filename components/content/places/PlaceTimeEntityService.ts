import { readObject } from '../../../kit/texts/readObject.ts'
import { unlessEnded } from '../../../kit/within.ts'
import { allGeofences, allPlaces, deletePlace, type PlaceRecord, readPlace, savePlace, userInfo } from '../../../wire/fieldForce/places.ts'
import { askServer, changeAtServer, type Failure, type HostChange } from '../../host/askServer.ts'
import { mapGeofenceListReply, mapGeofenceReply, notRegistered } from './geofences.ts'

/** The user's places on the server, and the fences around them on his phone. */
export const PlaceTimeEntityService = {
  getAllPTEData: (until: AbortSignal) => askServer(allPlaces, {}, until),
  deletePTEData: (pteId: string, until: AbortSignal) => changeAtServer(deletePlace, { pteId }, 'harmless', until),
  getUserInfo: (until: AbortSignal) => askServer(userInfo, {}, until),

  /** The place as the server has it now. */
  async savePTEData(place: PlaceRecord, until: AbortSignal): Promise<HostChange<PlaceRecord>> {
    const answer = await changeAtServer(savePlace, place, 'harmless', until)
    if (answer.kind !== 'reply') return answer
    try {
      return { kind: 'reply', reply: readPlace(readObject(mapGeofenceReply(answer.reply))) }
    } catch {
      return { kind: 'unknown', message: 'The server has not said whether the place is saved. Please open My Places again.' }
    }
  },

  /** Renews all fences of the phone. Nothing, or why that failed. */
  async syncGeofences(until?: AbortSignal): Promise<Failure | undefined> {
    const answer = await askServer(allGeofences, {}, until)
    if (answer.kind === 'failed') return answer
    const registering = new Promise<string | undefined>((registered) => mapGeofenceListReply(answer.reply, registered))
    const message = await unlessEnded(until, registering)
    return message || until?.aborted ? { message: message ?? notRegistered } : undefined
  },

  /** "A" add, "E" edit, "*" both. */
  getUserRights: (userRights: string): ReadonlySet<string> => new Set(userRights),
}
