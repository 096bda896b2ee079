import { SignedOut } from '../../../kit/requests/fetchFile.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
import { sessionLost } from '../../core/requests/sessionCheck.ts'
import { download, notReached, signedOut } from './download.ts'

/** Downloads a file that only the signed-in user may have. When his session is over, he has been told so before `SignedOut` is thrown. */
export async function downloadDocument(...what: Parameters<typeof download>): Promise<string> {
  const askedAt = performance.now()
  const standing = await enterServer({ signal: what[3]?.signal })
  if (standing === 'turned away') throw signedOut()
  if (standing === 'no answer') throw notReached(what[3]?.signal)
  try {
    return await download(...what)
  } catch (error) {
    if (error instanceof SignedOut) await sessionLost(askedAt)
    throw error
  }
}
