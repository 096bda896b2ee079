import { type FetchManner, fetchFile, NotReached, SignedOut } from '../../../kit/requests/fetchFile.ts'
import { hasOnlyErrors, invalidDocument, type Refusal, readRefusal } from '../../../wire/refusal.ts'
import { isPage } from '../../../wire/words.ts'
import { refusalMessage, whyNoAnswer } from '../../core/requests/refusalMessage.ts'
import { text as core } from '../../core/texts.ts'
import { text } from '../texts.ts'
import { type Root, saveFile } from './files.ts'

export const signedOut = (): SignedOut => new SignedOut(core.sessionTimeout)
/** `until`: its user may have stopped waiting. */
export const notReached = (until?: AbortSignal): NotReached =>
  new NotReached(text.downloadFailed + whyNoAnswer({ isGivenUp: until?.aborted }))

/** Saves a file of the server on the phone; answers with its address there. */
export const download = async (address: string, path: string, name: string, manner?: FetchManner, root?: Root): Promise<string> =>
  saveFile(await fetchOwnFile(address, name, manner), path, name, root)

/** A file of the server. Whatever has come in its place is an error, with the server's own words where it has some. */
export async function fetchOwnFile(address: string, name: string, manner?: FetchManner): Promise<Blob> {
  const { status, content } = await fetchFile(address, manner)
  if (!status) throw notReached(manner?.signal)
  if (status !== 200) throw new Error(`Fail to download file. ERROR_CODE : ${status}`)
  // Only a text may hold nothing: of everything else it is a server's way to say that something has gone wrong.
  if (!content.size && !textFile.test(name)) throw new Error(text.downloadFailed + text.emptyFile)
  const refusal = await findRefusal(content, name)
  if (refusal?.kind === 'signed out') throw signedOut()
  if (refusal) throw new Error(text.downloadFailed + refusalMessage(refusal))
  const instead = await findTextInstead(content, name)
  if (instead !== undefined) throw new Error(text.downloadFailed + (instead || text.otherFile))
  return content
}

const textFile = /\.(txt|csv|log|xml|json|html?|css|js)$/i

/** Lists with the ending "xls" are often texts, or pages. */
const binaryFile = /\.(pdf|zip|usdz|docx|xlsx|pptx|od[tsp]|png|jpe?g|gif|bmp|mp[34g]|mpeg|m4[av]|mov|3gp|avi|flv|mkv|wav|aac)$/i

/**
 * Words in place of a film, picture or packed file, which would stay on the phone as that file: all of these have signs near their beginning
 * that no text has. Nothing where the content may be what its name says; empty for words that aren't for people.
 */
async function findTextInstead(content: Blob, name: string): Promise<string | undefined> {
  if (!binaryFile.test(name)) return undefined
  const start = await content.slice(0, 1000).text()
  const isOwn = /\.pdf$/i.test(name) ? start.includes('%PDF') : /[^\P{Cc}\s]/u.test(start) || start.includes('<svg')
  if (isOwn) return undefined
  return /^\s*[<{[]|[^\P{Cc}\s]/u.test(start) ? '' : start.trim()
}

/** Why the server sent a text in place of the file, if it did. Files that are texts themselves may quote the same words. */
async function findRefusal(content: Blob, name: string): Promise<Refusal | undefined> {
  const start = (await content.slice(0, 100).text()).trimStart()
  const meansText = textFile.test(name) || content.type.startsWith('image/')
  const isInvalid = meansText ? start.startsWith(invalidDocument) : start.includes(invalidDocument)
  const isRefusal = isInvalid || (content.size < 100 && readRefusal(200, start)?.kind === 'refused')
  const isMarkup = start.startsWith('<')
  if (!isRefusal && !isMarkup && (meansText || !/^text\/|xml|json/.test(content.type))) return undefined
  const reply = await content.text()
  if (!isRefusal && meansText && !hasOnlyErrors(reply)) {
    const isOther = content.type.includes('html') && isPage(reply) && !/html?$/i.test(name)
    return isOther ? { kind: 'error page' } : undefined
  }
  const refusal = readRefusal(200, reply)
  if (refusal && refusal.kind !== 'error page') return refusal
  // Lists for spreadsheets are often pages of HTML, too, but the server doesn't send them as HTML.
  return content.type.includes('html') ? { kind: 'error page' } : undefined
}
