import { writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readListXml, writeListXml } from '../xmlReply.ts'

/** A product that is shown to customers, with the document that presents it; both empty where it has none. */
export interface Brand {
  brand: string
  brand_doc_id: string
  brand_doc_type: string
}

const values = ['brand', 'brand_doc_id', 'brand_doc_type'] as const

/** An element "brand" for each, an attribute a value. */
export const brands: Exchange<object, Brand[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/BrandsServlet',
  parameters: () => ({}),
  nothing: emptyList,
  read: (text) =>
    readListXml(text, 'brand').map(
      (element) => Object.fromEntries(values.map((name) => [name, (element.getAttribute(name) ?? '').trim()])) as unknown as Brand,
    ),
}

export const writeBrands = (all: readonly Brand[]): string =>
  writeListXml(all.map(({ brand, brand_doc_id, brand_doc_type }) => writeXml('brand', '', { brand, brand_doc_id, brand_doc_type })))
