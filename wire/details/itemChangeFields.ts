import { readList } from '../../kit/texts/lists.ts'
import { readXml, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** Form -> the fields whose change the server wants to know at once. */
export type ItemChangeFields = ReadonlyMap<number, readonly string[]>

const root = 'ItemChange'

/** A root "ItemChange" with a "form" for each, its number as attribute "no" and its fields inside, joined by ",". */
export const itemChangeFields: Exchange<{ object: string }, ItemChangeFields> = {
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  parameters: ({ object }) => ({ OBJ_NAME: object, ACTION: 'OBJ_ITEMCHANGE_DET', dummyInt: String(Math.random()) }),
  read(text) {
    if (!text.trim()) return new Map()
    const all = readXml(text)
    if (all?.nodeName !== root) throw new Error('No list of fields.')
    return new Map([...all.children].map((form) => [Number(form.getAttribute('no')), readList(form.textContent ?? '')]))
  },
}

export const writeItemChangeFields = (fields: ItemChangeFields): string =>
  writeXml(root, [...fields].map(([form, names]) => writeXml('form', writeData(names.join(',')), { no: String(form) })).join(''))
