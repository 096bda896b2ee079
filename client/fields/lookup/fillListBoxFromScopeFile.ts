import type { Options } from '../../../wire/details/formMetadata.ts'
import { scopeData } from '../../../wire/lookups/scopeData.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'

/** What this user may choose in a list, as his own file on the server says. */
export async function fillListBoxFromScopeFile(source: string): Promise<Options> {
  const user = session.user.userID
  const answer = await ask(scopeData, { user, source }, { keep: connectionKey(`${user}_${source}`), busy: false })
  if (answer.kind === 'reply') return answer.reply
  if ('message' in answer) await ZynAlert.showAlert(`RequestException : Reading json file.\n\n${answer.message}`)
  return []
}
