import { readObject } from '../kit/texts/readObject.ts'
import { elementsOf, readXml, textOf } from '../kit/texts/xml.ts'
import { isPage, isScrap, ownWords } from './words.ts'

/** One error of a list. The server names a field, its form and its row where it knows them. */
export interface ServerError {
  id: string
  /** "X" and "E" stop the work, "W" may be confirmed. */
  type: string
  message: string
  description: string
  field: string
  form: string
  domID: string
  /** Its message belongs to what the user reads; without it the message is only the name of the error. */
  isTyped?: boolean
}

export const makeError = (known: Partial<ServerError>): ServerError => ({
  ...{ id: '', type: '', message: '', description: '', field: '', form: '', domID: '' },
  ...known,
})

/** What the user reads of them; empty where the server doesn't say why. */
export const errorWords = (errors: readonly ServerError[]): string =>
  errors
    .map(({ message, description, isTyped }) => (isTyped ? [message, description].filter(Boolean).join('\n') : description || message))
    .join('\n')

/** The ways in which a reply says no. */
export type Refusal =
  | { kind: 'failed'; status: number }
  | { kind: 'signed out' }
  /** None, when the server's list can't be read. */
  | { kind: 'errors'; errors: ServerError[] }
  | { kind: 'exception' }
  | { kind: 'error page' }
  | { kind: 'refused' }

/** The server has dropped the session. */
const sessionExpired = 'Session Expired'
/** The server puts this element into replies that carry an exception. */
export const exceptionMarker = '<Exception>'
/** An error with this description says the same: the server doesn't know the session any more. */
const invalidAccess = '<description><![CDATA[INVALID_ACCESS]]></description>'

/** In place of a document: the server doesn't know who asks. */
export const invalidDocument = 'ERR_MSG :INVALID_DOCUMENT'

/** Why a reply can't be used; nothing when it can. `isLog`: it quotes what others have said, so only alone the server's words are its own. */
export function readRefusal(status: number, text: string, isLog = false): Refusal | undefined {
  const list = errorList(text)
  const says = (words: string): boolean => text.includes(words) && (isLog ? text.trim() === words : ownWords(text).includes(words))
  // Some servers say this with a status of its own.
  if (says(sessionExpired) || list.includes(sessionExpired) || list.includes(invalidAccess)) return { kind: 'signed out' }
  if (status < 200 || status > 299) return { kind: 'failed', status }
  if (/^\s*false\s*$/i.test(text)) return { kind: 'refused' }
  if (isPage(text) || isScrap(text)) return { kind: 'error page' }
  const errors = readErrors(text)
  if (errors) return { kind: 'errors', errors }
  if (says(invalidDocument)) return { kind: 'signed out' }
  return !isLog && hasException(text) ? { kind: 'exception' } : undefined
}

/** Markup may begin with a script, and is the reply all the same; a whole page is none. */
export const isMarkup = (page: string): boolean => !/<(?:!doctype\s+html|html)\b/i.test(page)

/** Whether a document holds nothing but the server's errors or its exception. Logs may quote them among other things. */
export function hasOnlyErrors(text: string): boolean {
  const root = readXml(text)
  const isError = ({ nodeName }: Node): boolean => ['Errors', 'error', 'Exception'].includes(nodeName)
  return root !== undefined && (isError(root) || (root.hasChildNodes() && [...root.childNodes].every(isError)))
}

/** The same length, with blanks in place of character data: records may hold any words there, those of the server's errors too. */
const withoutData = (text: string): string => text.replace(/<!\[CDATA\[.*?\]\]>/gs, (data) => ' '.repeat(data.length))

/** Cut out of the reply, for the rest of it may be broken; errors also come without a list around them. */
function errorList(text: string): string {
  if (!/<Errors|<error id=/.test(text)) return ''
  const reply = /^\s*["[{]/.test(text) ? ownWords(text) : text
  // Where a reply breaks off inside of character data, nobody can tell what stands in it.
  return cutErrors(reply, withoutData(reply)) || (!/^\s*</.test(reply) || readXml(reply) ? '' : cutErrors(reply, reply))
}

function cutErrors(reply: string, markup: string): string {
  const cut = (found: RegExpExecArray): string => reply.slice(found.index, found.index + found[0].length)
  const lists = [...markup.matchAll(/<Errors(?:\s[^>/]*)?>.*?<\/Errors>/gs)].map(cut)
  const bare = lists.length ? null : /<error id=.*<\/error>/s.exec(markup)
  return bare ? cut(bare) : lists.join('')
}

/** Whether the reply carries an exception of the server. */
export const hasException = (text: string): boolean =>
  text.includes(exceptionMarker) && (/^\s*["[{]/.test(text) ? ownWords(text) : withoutData(text)).includes(exceptionMarker)

/** The errors that a reply lists. Nothing when it lists none; an empty list when they can't be read. */
export function readErrors(text: string): ServerError[] | undefined {
  const list = errorList(text)
  if (!list) return undefined
  const root = readXml(`<list>${list}</list>`)
  if (!root) return []
  const lists = elementsOf(root, 'Errors')
  const errors = (lists.length ? lists : [root]).flatMap(errorsIn)
  if (!errors.length) return undefined
  return errors.every((one) => one !== undefined) ? errors : []
}

/** A list may hold a bare text. Of an error that nobody can read there is nothing. */
function errorsIn(list: Element): (ServerError | undefined)[] {
  const description = list.firstElementChild ? '' : (list.textContent?.trim() ?? '')
  return description ? [makeError({ type: 'E', description })] : [...list.children].map(readError)
}

/** In one layout the children have names; in the other the first is the message and the second the description. */
function readError(error: Element): ServerError | undefined {
  const { children } = error
  const isNamed = [...children].some(({ nodeName }) => nodeName === 'message' || nodeName === 'description')
  if (!isNamed && children.length < 2) return undefined
  const value = (name: string): string => error.getAttribute(name) ?? textOf(error, name)
  return {
    id: value('id'),
    type: value('type').toUpperCase(),
    message: isNamed ? textOf(error, 'message') : (children[0]?.textContent ?? ''),
    description: isNamed ? textOf(error, 'description') : (children[1]?.textContent ?? ''),
    field: value('field'),
    form: value('form'),
    domID: value('domID'),
    ...(error.hasAttribute('type') && { isTyped: true }),
  }
}

/** Some servlets answer with an "EXCEPTION" in place of their data. `words` stand before what it says. */
export function readJsonException(text: string, words = ''): ServerError[] | undefined {
  const exception = readObject(text)?.EXCEPTION
  return exception === undefined ? undefined : [makeError({ type: 'E', description: words + exception })]
}

const tooSlow = 408

/** Whether a status other than 200 is the server's own word about a request. Anything else may end better the next time. */
export const hasDecided = (status: number): boolean => status >= 400 && status <= 500 && status !== tooSlow
