import { readXml, textOf } from '../kit/xml.ts'

/** One error of a list. The server names a field and its row where it knows them. */
export interface ServerError {
  id: string
  /** "X" is shown by whoever reads the reply, "E" stops the work, "W" may be confirmed. */
  type: string
  message: string
  description: string
  field: string
  domID: string
}

/** The ways in which a reply says no. */
export type Refusal =
  | { kind: 'signed out'; message: string }
  | { kind: 'errors'; errors: ServerError[] }
  | { kind: 'unreadable'; text: string }
  | { kind: 'exception' }
  | { kind: 'error page' }
  | { kind: 'refused' }
  | { kind: 'failed'; status: number }

export const sessionTimeout = 'Session timeout, can not continue.'
/** The server puts this element into replies that carry an exception. */
export const exceptionMarker = '<Exception>'

const invalidAccess = '<description><![CDATA[INVALID_ACCESS]]></description>'

/** Why a reply can't be used; nothing when it can. */
export function readRefusal(status: number, text: string): Refusal | undefined {
  if (status !== 200) return { kind: 'failed', status }
  if (text.includes('Session Expired') || text.includes(invalidAccess)) return { kind: 'signed out', message: sessionTimeout }
  if (text.trim().toLowerCase() === 'false') return { kind: 'refused' }
  if (/^\s*<(!doctype html|html)\b/i.test(text)) return { kind: 'error page' }
  const list = /<Errors>.*<\/Errors>/s.exec(text)?.[0] ?? (/<error id=/.test(text) ? text : '')
  if (list && /<error\b/i.test(list)) return readErrors(list)
  return text.includes(exceptionMarker) ? { kind: 'exception' } : undefined
}

function readErrors(list: string): Refusal {
  const root = readXml(`<list>${list.replace(/<\?xml.*?\?>/, '')}</list>`)
  const errors =
    root && [...root.getElementsByTagName('*')].filter((one) => one.nodeName.toLowerCase() === 'error' && one.firstElementChild)
  if (!errors?.length) return { kind: 'unreadable', text: list }
  return { kind: 'errors', errors: errors.map(readError) }
}

/** Two layouts: named children, or the message first and the description second. */
function readError(error: Element): ServerError {
  const attribute = (name: string): string => error.getAttribute(name) ?? ''
  const child = (name: string, place: number): string => textOf(error, name) || (error.children[place]?.textContent ?? '')
  const named = error.getElementsByTagName('description').length > 0
  return {
    id: attribute('id'),
    type: attribute('type') || textOf(error, 'type'),
    message: named ? textOf(error, 'message') : child('message', 0),
    description: named ? textOf(error, 'description') : child('description', 1),
    field: attribute('field') || textOf(error, 'field'),
    domID: attribute('domID') || textOf(error, 'domID'),
  }
}
