import { isNo } from '../../../wire/flags.ts'
import { type PopHelpRequest, popHelp } from '../../../wire/lookups/popHelp.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { keptByConnection } from '../../core/storage/connectionKey.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'
import { text } from '../texts.ts'

/** The server has none, doesn't know what is asked for, or can't be reached now. */
const isNone = (answer: Answer<unknown>): boolean =>
  answer.kind === 'refused' ? isNo(answer.text) : answer.kind === 'failed' && [0, 200, 404].includes(answer.status)

/** Adds to the details of an object the lookups of its fields: first the lookups for all objects, then the object's own. */
export async function populatePopHelpFieldsList(
  details: ObjDetails,
  {
    mayLack,
    ...request
  }: Omit<PopHelpRequest, 'object' | 'shared'> & { /** Fields can be filled in without them. */ mayLack?: boolean } = {},
  manner: Manner = {},
): Promise<Answer<ObjDetails>> {
  const load = async (shared: boolean): Promise<Answer<ObjDetails>> => {
    const kept = keptByConnection(`OBJ_POPHELPINFO_ALL_${shared ? 'X' : details.name}`)
    const answer = await ask(popHelp, { ...request, object: details.name, shared }, { busy: text.popHelp, ...manner, ...kept })
    if (mayLack && isNone(answer)) return { kind: 'reply', reply: details, stored: false }
    if (answer.kind !== 'reply') return answer
    details.createPophelpDescriptors(answer.reply)
    return { ...answer, reply: details }
  }
  const shared = await load(true)
  return shared.kind === 'reply' ? load(false) : shared
}
