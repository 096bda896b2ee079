import { type FetchManner, SignedOut } from '../../../kit/requests/fetchFile.ts'
import { saveContent } from '../../../kit/saveByBrowser.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
import { sessionLost } from '../../core/requests/sessionCheck.ts'
import { download, fetchOwnFile, notReached, signedOut } from './download.ts'

/** Downloads a file that only the signed-in user may have. When his session is over, he has been told so before `SignedOut` is thrown. */
export const downloadDocument = (...what: Parameters<typeof download>): Promise<string> => asUser(() => download(...what), what[3]?.signal)

/** The same for a browser, which would save a refusal of the server under the file's name. */
export const saveDocument = async (address: string, name: string, manner?: FetchManner): Promise<string> =>
  saveContent(await asUser(() => fetchOwnFile(address, name, manner), manner?.signal), name)

async function asUser<T>(work: () => Promise<T>, signal?: AbortSignal): Promise<T> {
  const askedAt = performance.now()
  const standing = await enterServer({ signal })
  if (standing === 'turned away') throw signedOut()
  if (standing === 'no answer') throw notReached(signal)
  try {
    return await work()
  } catch (error) {
    if (error instanceof SignedOut) await sessionLost(askedAt)
    throw error
  }
}
