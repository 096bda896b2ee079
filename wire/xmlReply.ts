import { checkNull } from '../kit/texts/checkNull.ts'
import { elementsOf, readXml, writeXml } from '../kit/texts/xml.ts'

/** The root of a reply in XML; nothing where the server has sent nothing, or "null". Throws where something else has come. */
export function readReplyXml(text: string): Element | undefined {
  if (!checkNull(text.trim())) return undefined
  const root = readXml(text)
  if (!root) throw new Error('No XML.')
  return root
}

/**
 * The elements of a list, whatever stands around them. Without any it is empty: servers send nothing then, or an element without a text. Throws
 * where they say something else in its place, for the list that the phone has kept still holds then.
 */
export function readListXml(text: string, name: string): Element[] {
  const root = readReplyXml(text)
  const found = elementsOf(root, name)
  if (!found.length && root && saysSomething(root)) throw new Error(`No list of "${name}".`)
  return found
}

/** Headers tell of the server, not of the list. */
export const saysSomething = (root: Element): boolean =>
  [...root.childNodes].some((node) =>
    node.nodeType === root.nodeType ? node.nodeName !== 'Header' && saysSomething(node as Element) : Boolean(node.textContent?.trim()),
  )

/** An empty list as phones keep it: their stores know no empty texts. */
export const emptyList = '<Reply/>'

/** The same as a server writes it: nothing where there is nothing. */
export const writeListXml = (elements: readonly string[]): string => (elements.length ? writeXml('Reply', elements.join('')) : '')
