import { readXml, textsOf } from '../../kit/texts/xml.ts'
import { readListXml } from '../xmlReply.ts'

/** The elements of a list, each as a text for each name. Of a reply that can't be read, those that are whole. */
export const readElements = <Name extends string>(text: string, element: string, names: readonly Name[]): Record<Name, string>[] =>
  elementsIn(text, element).map((one) => textsOf(one, names))

function elementsIn(text: string, element: string): Element[] {
  try {
    return readListXml(text, element)
  } catch (error) {
    const found = cutElements(text, element)
    if (found.length) return found
    throw error
  }
}

/** One that can't be read, such as for a bare "&" in its title, costs no other. */
const cutElements = (text: string, element: string): Element[] =>
  [...text.matchAll(new RegExp(`<${element}[\\s>].*?</${element}>`, 'gs'))].flatMap(([part]) => readXml(part) ?? [])
