import { elementsOf, readXml, textsOf } from '../../kit/texts/xml.ts'

/** The elements of a list, each as a text for each name. Of a reply that breaks off, those that have come whole. */
export function readElements<Name extends string>(text: string, element: string, names: readonly Name[]): Record<Name, string>[] {
  const root = readXml(text)
  const elements = root ? elementsOf(root, element) : cutElements(text, element)
  if (!root && !elements.length && text.trim()) throw new Error(`No list of "${element}".`)
  return elements.map((one) => textsOf(one, names))
}

function cutElements(text: string, element: string): Element[] {
  const found: Element[] = []
  for (const [part] of text.matchAll(new RegExp(`<${element}[\\s>].*?</${element}>`, 'gs'))) {
    const one = readXml(part)
    if (!one) break
    found.push(one)
  }
  return found
}
