import { elementOf, readXml } from '../../kit/texts/xml.ts'

/** The first "attribute" element of a text, with another value where it has one of that name. A text without such an element stays as it is. */
export function setAttribValue(xml: string, name: string, value: string): string {
  const attribute = elementOf(readXml(xml), 'attribute')
  if (attribute?.hasAttribute(name)) attribute.setAttribute(name, value)
  return attribute?.outerHTML ?? xml
}
