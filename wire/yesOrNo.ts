import { checkNull } from '../kit/texts/checkNull.ts'
import { readXml } from '../kit/texts/xml.ts'
import { messagesAtTop } from './messages.ts'
import { makeError, type Refusal } from './refusal.ts'
import { isJson, isScrap, shortObject, wordsIn } from './words.ts'

const noBecause = (description: string): Refusal => ({ kind: 'errors', errors: [makeError({ type: 'E', description })] })

/** The no of a document or an object, whatever was asked for: an error in place of the answer. */
export const findNo = (text: string): Refusal | undefined => (text.trimStart().startsWith('<') ? noInDocument(text) : noInObject(text))

const mayFail = /<(?:Error|Exception|Message)\b/i

function noInDocument(text: string): Refusal | undefined {
  // Further down stands what people have written.
  const root = mayFail.test(text.slice(0, 500)) ? readXml(text) : undefined
  if (!root) return undefined
  const errors = messagesAtTop(root)
  if (errors.length) return { kind: 'errors', errors }
  const error = [root, ...root.children].find(({ nodeName }) => /^(?:error|exception)$/i.test(nodeName))?.textContent?.trim()
  return error ? noBecause(error) : undefined
}

const isFailure = (word: unknown): boolean => typeof word === 'string' && /^(?:fail|error)/i.test(word.trim())
const wordIn = (value: unknown): string =>
  typeof value === 'string' ? checkNull(value.trim()) : value instanceof Object ? JSON.stringify(value) : ''

/** The word for it may stand one level down: `{"result":{"status":"Failure","message":"No room"}}`. */
function noInObject(text: string): Refusal | undefined {
  const reply = shortObject(text)
  if (!reply) return undefined
  const inside = reply.result instanceof Object ? (reply.result as Record<string, unknown>) : {}
  const why = [reply.EXCEPTION, reply.error, inside.error].map(wordIn).find(Boolean)
  const hasFailed = /^false$/i.test(String(reply.success)) || [reply.status, reply.result, inside.status].some(isFailure)
  if (!why && !hasFailed && reply.EXCEPTION === undefined) return undefined
  const words = why ?? [reply.message, inside.message].map(wordIn).find(Boolean)
  return words ? noBecause(words) : { kind: 'refused' }
}

const no = /^(?:error|fail|[\w.$]*exception\b|(?:column)?exist$)|\bfalse\b/i

/** A no in so many words. Names may begin like one ("Failure analysis"): who looks for a name looks for that first. */
export function findSpokenNo(text: string): Refusal | undefined {
  const words = wordsIn(text)
  if (!no.test(words)) return undefined
  return /\s/.test(words) ? noBecause(words) : { kind: 'refused' }
}

/** A sentence that is neither what was asked for nor a no, such as "Stocktaking until 14:00": its words are the user's. */
export function findNotice(text: string): Refusal | undefined {
  const words = wordsIn(text)
  return /\p{L}\s/u.test(words) && words.length < 300 ? noBecause(words) : undefined
}

/** Whether it has broken off. */
export function isBroken(text: string): boolean {
  if (text.trimStart().startsWith('<')) return !readXml(text)
  if (!isJson(text)) return false
  try {
    JSON.parse(text)
    return false
  } catch {
    return true
  }
}

export const isPlainYes = (text: string): boolean => /^(?:true|1|ok|success)$/i.test(wordsIn(text))

/** For those whose answer would have something else in a document. Throws at anything but the word. */
export function readPlainYes(text: string): void {
  if (!isPlainYes(text)) throw new Error('No plain yes.')
}

/**
 * For changes to which no answer is prescribed: "true", "1", "OK", "Success" or a document say yes, unless that says no. Throws at anything
 * else.
 */
export function readYes(text: string): void {
  const isDocument = /^\s*(?:<|\{|\[)/.test(text) && !isScrap(text) && !isBroken(text) && !findSpokenNo(text)
  if (!isPlainYes(text) && !isDocument) throw new Error('Neither yes nor no.')
}

/** The same where the server may say nothing at all. */
export function readYesOrNothing(text: string): void {
  if (checkNull(text.trim())) readYes(text)
}
