import { type PopHelpRequest, popHelp } from '../../../wire/lookups/popHelp.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { keptByConnection } from '../../core/storage/connectionKey.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'
import { text } from '../texts.ts'

/** Adds to the details of an object the lookups of its fields: first the lookups for all objects, then the object's own. */
export async function populatePopHelpFieldsList(
  details: ObjDetails,
  request: Omit<PopHelpRequest, 'object' | 'shared'> = {},
  manner: Manner = {},
): Promise<Answer<ObjDetails>> {
  const load = async (shared: boolean): Promise<Answer<ObjDetails>> => {
    const kept = keptByConnection(`OBJ_POPHELPINFO_ALL_${shared ? 'X' : details.name}`)
    const answer = await ask(popHelp, { ...request, object: details.name, shared }, { busy: text.popHelp, ...manner, ...kept })
    if (answer.kind !== 'reply') return answer
    details.createPophelpDescriptors(answer.reply)
    return { ...answer, reply: details }
  }
  const shared = await load(true)
  return shared.kind === 'reply' ? load(false) : shared
}
