import { readXml, textOf } from '../kit/xml.ts'
import type { ServerError } from './refusal.ts'

/**
 * Replies to editors may tell their errors in "Message" elements, each with its type as attribute and its text inside, or in a
 * "message" and a "description". Without a type it is an error.
 */
export function readMessages(text: string): ServerError[] | undefined {
  if (!/<Message[\s>]/.test(text)) return undefined
  const elements = [...(readXml(text)?.getElementsByTagName('Message') ?? [])]
  return elements.length ? elements.map(readMessage) : undefined
}

function readMessage(element: Element): ServerError {
  const value = (name: string): string => element.getAttribute(name) ?? ''
  const message = element.firstElementChild ? textOf(element, 'message') : (element.textContent ?? '')
  return {
    ...{ id: value('id'), type: value('type').toUpperCase() || 'E', message, description: textOf(element, 'description') },
    ...{ field: value('field'), form: value('form'), domID: value('domID') },
  }
}
