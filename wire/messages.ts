import { readXml, textOf } from '../kit/texts/xml.ts'
import type { ServerError } from './refusal.ts'

/** "X" and "E" refuse a request, "W" asks whether it is meant. */
const isRefusing = ({ type }: ServerError): boolean => ['X', 'E', 'W'].includes(type)

/**
 * Replies to editors may tell their errors in "Message" elements, each with its type as attribute and its text inside, or in a
 * "message" and a "description". Without a type it is an error.
 */
export function readMessages(text: string): ServerError[] | undefined {
  const errors = allMessages(text).filter(isRefusing)
  return errors.length ? errors : undefined
}

/** What the server says beside, in messages of all other types; empty where it says nothing. */
export const readNotices = (text: string): string =>
  allMessages(text)
    .filter((one) => !isRefusing(one))
    .map(({ message, description }) => [message, description].filter(Boolean).join('\n'))
    .join('\n')

function allMessages(text: string): ServerError[] {
  return /<Message[\s>]/.test(text) ? [...(readXml(text)?.getElementsByTagName('Message') ?? [])].map(readMessage) : []
}

function readMessage(element: Element): ServerError {
  const value = (name: string): string => element.getAttribute(name) ?? ''
  const message = element.firstElementChild ? textOf(element, 'message') : (element.textContent ?? '')
  return {
    id: value('id'),
    type: value('type').toUpperCase() || 'E',
    message,
    description: textOf(element, 'description'),
    field: value('field'),
    form: value('form'),
    domID: value('domID'),
  }
}
