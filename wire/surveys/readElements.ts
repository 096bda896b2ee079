import { checkNull } from '../../kit/texts/checkNull.ts'
import { readXml, textOf } from '../../kit/texts/xml.ts'
import { readListXml } from '../xmlReply.ts'

/** The elements of a list, each as a text for each name. Of a reply that breaks off, those that have come whole. */
export function readElements<Name extends string>(text: string, element: string, names: readonly Name[]): Record<Name, string>[] {
  const read = (one: Element) => Object.fromEntries(names.map((name) => [name, checkNull(textOf(one, name))])) as Record<Name, string>
  return elementsIn(text, element).map(read)
}

function elementsIn(text: string, element: string): Element[] {
  try {
    return readListXml(text, element)
  } catch (error) {
    const found = cutElements(text, element)
    if (found.length) return found
    throw error
  }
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
