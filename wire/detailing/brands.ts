import { readXml, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** A product that is shown to customers, with the document that presents it; both empty where it has none. */
export interface Brand {
  brand: string
  brand_doc_id: string
  brand_doc_type: string
}

const root = 'BRANDS'
const values = ['brand', 'brand_doc_id', 'brand_doc_type'] as const

/** A root "BRANDS" with an element "brand" for each, an attribute a value. */
export const brands: Exchange<object, Brand[]> = {
  method: 'GET',
  path: '/vetra/BrandsServlet',
  parameters: () => ({}),
  read(text) {
    const list = readXml(text)
    if (list?.nodeName !== root) throw new Error('No brands.')
    const toBrand = (element: Element) =>
      Object.fromEntries(values.map((name) => [name, (element.getAttribute(name) ?? '').trim()])) as unknown as Brand
    return [...list.getElementsByTagName('brand')].map(toBrand)
  },
}

export const writeBrands = (all: readonly Brand[]): string =>
  writeXml(
    root,
    all.map(({ brand, brand_doc_id, brand_doc_type }) => writeXml('brand', '', { brand, brand_doc_id, brand_doc_type })).join(''),
  )
