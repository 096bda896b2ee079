/**
 * Makes SVG elements in their own namespace; without it the browser would take them for unknown
 * elements and draw nothing.
 */
const names = 'http://www.w3.org/2000/svg'

/** An element of a drawing. */
export function svg<Name extends keyof SVGElementTagNameMap>(
  name: Name,
  attributes: Record<string, string | number>,
): SVGElementTagNameMap[Name] {
  const element = document.createElementNS(names, name)
  for (const [attribute, value] of Object.entries(attributes)) element.setAttribute(attribute, String(value))
  return element
}
