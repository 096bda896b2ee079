import { readObject } from '../kit/texts/readObject.ts'
import { readXml, textOf } from '../kit/texts/xml.ts'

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
}

/** The ways in which a reply says no. */
export type Refusal =
  | { kind: 'failed'; status: number }
  | { kind: 'signed out' }
  /** None, when the server's list can't be read. */
  | { kind: 'errors'; errors: ServerError[] }
  | { kind: 'exception' }
  | { kind: 'error page' }
  | { kind: 'refused' }

/** Somewhere in the reply: the server has dropped the session. */
const sessionExpired = 'Session Expired'
/** The server puts this element into replies that carry an exception. */
export const exceptionMarker = '<Exception>'
/** An error with this description says the same: the server doesn't know the session any more. */
const invalidAccess = '<description><![CDATA[INVALID_ACCESS]]></description>'

/** What begins a reply about a document for somebody who isn't signed in; errors may follow it. */
export const invalidDocument = 'ERR_MSG :INVALID_DOCUMENT'

/** Why a reply can't be used; nothing when it can. */
export function readRefusal(status: number, text: string): Refusal | undefined {
  if (status !== 200) return { kind: 'failed', status }
  const list = errorList(text)
  if (saysExpired(text, list) || list.includes(invalidAccess)) return { kind: 'signed out' }
  if (/^\s*false\s*$/i.test(text)) return { kind: 'refused' }
  if (isPage(text)) return { kind: 'error page' }
  const errors = readErrors(text)
  if (errors) return { kind: 'errors', errors }
  if (text.trimStart().startsWith(invalidDocument)) return { kind: 'signed out' }
  return hasException(text) ? { kind: 'exception' } : undefined
}

export const isPage = (text: string): boolean => /^\s*<(!doctype html|html)\b/i.test(text)

/** Of JSON only what stands at the top: further down are records and posts. */
function topTexts(text: string): string {
  if (!/^\s*["[{]/.test(text)) return text
  try {
    const data: unknown = JSON.parse(text)
    const top = data instanceof Object ? Object.values(data) : [data]
    return top.filter((value) => typeof value === 'string').join('\n')
  } catch {
    return text
  }
}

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
  const reply = topTexts(text)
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
  text.includes(exceptionMarker) && withoutData(topTexts(text)).includes(exceptionMarker)

/** Records and posts may hold the same words: of a document only its errors count, of other data only what stands at the top. */
function saysExpired(text: string, list: string): boolean {
  if (!text.includes(sessionExpired)) return false
  if (/^\s*</.test(text) && !isPage(text)) return list.includes(sessionExpired) || !readXml(text)
  return topTexts(text).includes(sessionExpired)
}

/** The errors that a reply lists. Nothing when it lists none; an empty list when they can't be read. */
export function readErrors(text: string): ServerError[] | undefined {
  const list = errorList(text)
  if (!list) return undefined
  const root = readXml(`<list>${list}</list>`)
  if (!root) return []
  const lists = [...root.getElementsByTagName('Errors')]
  const errors = (lists.length ? lists : [root]).flatMap((one) => [...one.children])
  if (!errors.length) return undefined
  return errors.every(isWhole) ? errors.map(readError) : []
}

const isNamed = (error: Element): boolean => [...error.children].some((child) => child.nodeName === 'description')
const isWhole = (error: Element): boolean => error.children.length > 1 || isNamed(error)

/** In one layout the children have names; in the other the first is the message and the second the description. */
function readError(error: Element): ServerError {
  const named = isNamed(error)
  const value = (name: string): string => error.getAttribute(name) ?? textOf(error, name)
  return {
    id: value('id'),
    type: value('type').toUpperCase(),
    message: named ? textOf(error, 'message') : (error.children[0]?.textContent ?? ''),
    description: named ? textOf(error, 'description') : (error.children[1]?.textContent ?? ''),
    field: value('field'),
    form: value('form'),
    domID: value('domID'),
  }
}

const tooSlow = 408

/** Some servlets answer with an "EXCEPTION" in place of their data. `words` stand before what it says. */
export function readJsonException(text: string, words = ''): ServerError[] | undefined {
  const exception = readObject(text)?.EXCEPTION
  if (exception === undefined) return undefined
  return [{ id: '', type: 'E', message: '', description: words + exception, field: '', form: '', domID: '' }]
}

/** Whether a status other than 200 is the server's own word about a request. Anything else may end better the next time. */
export const hasDecided = (status: number): boolean => status >= 400 && status <= 500 && status !== tooSlow
