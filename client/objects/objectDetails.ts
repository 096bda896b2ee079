import type { Answer } from '../core/ask.ts'
import type { ObjDetails } from './ObjDetails.ts'

/** The details of an object, from the device where they are kept, else from the server. The caller tells why there are none. */
export async function loadObjDetails(_name: string): Promise<Answer<ObjDetails>> {
  throw new Error('Object details are not there yet')
}
