import type { Options } from '../../../wire/details/formMetadata.ts'
import { scopeData } from '../../../wire/lookups/scopeData.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'

/** What this user may choose in a list, as his own file on the server says. */
export function fillListBoxFromScopeFile(source: string, manner: Manner): Promise<Answer<Options>> {
  const user = session.user.userID
  return ask(scopeData, { user, source }, { ...manner, keep: connectionKey(`${user}_${source}`), busy: false })
}
