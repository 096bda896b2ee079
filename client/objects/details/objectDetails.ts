import { isOnline } from '../../../bridges/phone/network.ts'
import { isHostLink } from '../../../wire/details/LinkActionInfoBean.ts'
import { objectDetails } from '../../../wire/details/objectDetails.ts'
import { hostLoaded } from '../../core/hosted/componentHost.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { keptByConnection } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { text } from '../texts.ts'
import { ObjDetails } from './ObjDetails.ts'

const detailsKeys = (object: string) => keptByConnection(`ACTION_LINK_XML_${session.user.userID}_${object}`)

/** The next opening of an object asks for its details anew. */
export async function forgetObjDetails(object: string): Promise<void> {
  for (const key of Object.values(detailsKeys(object))) await ZynStorage.removeItem(key)
}

/** The server has newer ones: those on the device serve only until it can be reached. */
export const outdateObjDetails = (object: string): void => ZynStorage.setOutdated(detailsKeys(object).keep)

/** The details of an object come to the device while something else is waited for; without a network nothing is asked. */
export function sendForDetails(name: string): void {
  if (isOnline()) void ask(objectDetails, { object: name }, { busy: false, unattended: true, ...detailsKeys(name) })
}

/** The details of an object, from the device where they are kept, else from the server. The caller shows why there are none. */
export async function loadObjDetails(name: string, type?: 'R', manner: Manner = {}): Promise<Answer<ObjDetails>> {
  // Looked up before the wait: when the answer comes, another user may be signed in.
  const details = ObjDetails.getObjDetails(name)
  const answer = await ask(objectDetails, { object: name, type }, { busy: text.objectDetails, ...manner, ...detailsKeys(name) })
  // Without a network the message says all.
  if (answer.kind !== 'reply')
    return 'message' in answer && isOnline() ? { ...answer, message: text.detailsFailed + answer.message } : answer
  // Whoever draws the links must know at once which of them lead somewhere.
  if (answer.reply.links.some(isHostLink)) await hostLoaded()
  details.take(answer.reply)
  return { ...answer, reply: details }
}
