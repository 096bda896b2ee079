import { elementsOf, readXml, textOf } from '../kit/texts/xml.ts'
import { makeError, type ServerError } from './refusal.ts'

/** "X" and "E" refuse a request, "W" asks whether it is meant. */
const isRefusing = ({ type }: ServerError): boolean => ['X', 'E', 'W'].includes(type)

/**
 * Replies to editors may tell their errors in "Message" elements, each with its type as attribute and its text inside, or in a
 * "message" and a "description". One without a type is an error; for `readTypedMessages`, which reads the answers to changes, it only informs.
 */
export const readMessages = (text: string): ServerError[] | undefined =>
  findErrors(allMessages(text).map((one) => (one.type ? one : { ...one, type: 'E' })))
export const readTypedMessages = (text: string): ServerError[] | undefined => findErrors(allMessages(text))

function findErrors(messages: ServerError[]): ServerError[] | undefined {
  const errors = messages.filter(isRefusing)
  return errors.length ? errors : undefined
}

/** The errors that stand in place of a document, not within it. */
export const messagesAtTop = (root: Element): ServerError[] =>
  [root, ...root.children]
    .filter(({ nodeName }) => nodeName === 'Message')
    .map(readMessage)
    .filter(({ type }) => type === 'E' || type === 'X')

/** What the server says beside a reply that it has given; empty where it says nothing. */
export const readNotices = (text: string): string =>
  allMessages(text)
    .filter((one) => !isRefusing(one))
    .map(({ message, description }) => [message, description].filter(Boolean).join('\n'))
    .join('\n')

function allMessages(text: string): ServerError[] {
  return /<Message[\s>]/.test(text) ? elementsOf(readXml(text), 'Message').map(readMessage) : []
}

function readMessage(element: Element): ServerError {
  const value = (name: string): string => element.getAttribute(name) ?? ''
  const inside = element.firstElementChild
    ? { message: textOf(element, 'message'), description: textOf(element, 'description') }
    : { message: element.textContent ?? '' }
  const place = { field: value('field'), form: value('form'), domID: value('domID') }
  return makeError({ ...inside, ...place, id: value('id'), type: value('type').toUpperCase() })
}
