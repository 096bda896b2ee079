import { readList } from '../../../kit/texts/lists.ts'
import { elementsOf, readXml } from '../../../kit/texts/xml.ts'

/** The names in ":ITEM_CODE,:SITE.SITE_CODE": what stands before a "." is the server's own. */
const boundNames = (input: string): Set<string> =>
  new Set(
    readList(input)
      .filter((one) => one.startsWith(':'))
      .map((one) => one.slice(one.indexOf('.') + 1 || 1).trim()),
  )

/**
 * What the values of a field depend on, out of the entry so far: name -> value, in the order of SQL_INPUT. Where several rows have
 * it, the first counts. The field's own value isn't among them: it changes with every key.
 */
export function boundValues(input: string, entry: string, field: string): Map<string, string> {
  const root = readXml(entry.includes('<?xml') ? entry : `<Root>${entry}</Root>`)
  const values = new Map<string, string>()
  for (const element of elementsOf(root, '*')) {
    const name = element.nodeName.toLowerCase()
    if (!values.has(name)) values.set(name, element.firstElementChild ? '' : (element.textContent ?? '').trim())
  }
  const names = [...boundNames(input)].filter((name) => name.toLowerCase() !== field.toLowerCase())
  return new Map(names.map((name) => [name, values.get(name.toLowerCase()) ?? '']))
}

/** Tells lists apart that depend on other values: "A1_S1_". An empty value counts, or two lists would answer for one another. */
export const getNewSearchKey = (bound: ReadonlyMap<string, string>): string =>
  [...bound.values()].map((value) => `${value.replace(/[%_]/g, (sign) => (sign === '%' ? '%25' : '%5F'))}_`).join('')
