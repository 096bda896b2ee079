import { elementsOf, readXml, writeXml } from '../kit/texts/xml.ts'

/** The root of a reply in XML; nothing where the server has sent nothing. Throws where something else has come. */
export function readReplyXml(text: string): Element | undefined {
  if (!text.trim()) return undefined
  const root = readXml(text)
  if (!root) throw new Error('No XML.')
  return root
}

/**
 * The elements of a list, whatever stands around them. Without any it is empty: servers send nothing then, or an empty element. Not for what the
 * client can't do without, such as a menu: there nothing is a fault, and what the phone has kept serves.
 */
export const readListXml = (text: string, name: string): Element[] => elementsOf(readReplyXml(text), name)

/** An empty list as phones keep it: their stores know no empty texts. */
export const emptyList = '<Reply/>'

/** The same as a server writes it: nothing where there is nothing. */
export const writeListXml = (elements: readonly string[]): string => (elements.length ? writeXml('Reply', elements.join('')) : '')
