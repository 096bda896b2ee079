import { readList } from '../../kit/texts/lists.ts'
import { writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readListXml, writeListXml } from '../xmlReply.ts'

/** Form -> the fields whose change the server wants to know at once. */
export type ItemChangeFields = ReadonlyMap<number, readonly string[]>

/** A "form" for each, its number as attribute "no" and its fields inside, joined by ",". Where the server sends nothing, the phone doesn't keep that. */
export const itemChangeFields: Exchange<{ object: string }, ItemChangeFields> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  parameters: ({ object }) => ({ OBJ_NAME: object, ACTION: 'OBJ_ITEMCHANGE_DET', dummyInt: String(Math.random()) }),
  read: (text) => new Map(readListXml(text, 'form').map((form) => [Number(form.getAttribute('no')), readList(form.textContent ?? '')])),
}

export const writeItemChangeFields = (fields: ItemChangeFields): string =>
  writeListXml([...fields].map(([form, names]) => writeXml('form', writeData(names.join(',')), { no: String(form) })))
