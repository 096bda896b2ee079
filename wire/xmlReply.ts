import { checkNull } from '../kit/texts/checkNull.ts'
import { elementOf, elementsOf, readXml, writeXml } from '../kit/texts/xml.ts'

const isEmpty = (text: string): boolean => !checkNull(text.trim()) || /^\s*(?:\[\s*\]|\{\s*\})\s*$/.test(text)

/** Whether the server says that there is nothing. It may do so in XML, though its lists come in JSON. */
export function isNothing(text: string): boolean {
  if (isEmpty(text)) return true
  const root = readXml(text)
  return root !== undefined && !saysSomething(root)
}

/**
 * The root of a reply in XML; nothing where the server has sent nothing, "null", or an empty list in JSON. Throws where something else has come,
 * such as a document that says something without any of the elements that are `wanted`.
 */
export function readReplyXml(text: string, ...wanted: readonly string[]): Element | undefined {
  if (isEmpty(text)) return undefined
  const root = readXml(text)
  const isOther = root && wanted.length && !wanted.some((name) => elementOf(root, name)) && saysSomething(root)
  if (!root || isOther) throw new Error('No such document.')
  return root
}

/**
 * The elements of a list, whatever stands around them. Without any it is empty: servers send nothing then, or an element without a text. Throws
 * where they say something else in its place, for the list that the phone has kept still holds then.
 */
export const readListXml = (text: string, name: string): Element[] => elementsOf(readReplyXml(text, name), name)

/** Headers tell of the server, not of the list. */
export const saysSomething = (root: Element): boolean =>
  [...root.childNodes].some((node) =>
    node.nodeType === root.nodeType
      ? node.nodeName !== 'Header' && saysSomething(node as Element)
      : Boolean(checkNull(node.textContent?.trim())),
  )

/** An empty list as phones keep it: their stores know no empty texts. */
export const emptyList = '<Reply/>'

/** The same as a server writes it: nothing where there is nothing. */
export const writeListXml = (elements: readonly string[]): string => (elements.length ? writeXml('Reply', elements.join('')) : '')
