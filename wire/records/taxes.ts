import { checkNull } from '../../kit/texts/checkNull.ts'
import { elementOf, elementsOf, readXml, textOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { wordsIn } from '../words.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from './changeSet.ts'
import { attributeNode, type DetailRow, domIDsOf, firstRow } from './detailXml.ts'
import { type FormRows, readStep } from './formRows.ts'
import { itemChange } from './itemChange.ts'
import type { EditedForm } from './recordData.ts'

/** The field in which the taxes of a row lie: `<Taxes><recalculate>true</recalculate><Tax domID="1">…</Tax></Taxes>`, with an element a value. */
export const taxField = 'Taxes'
/** As if it were the number of a form: the taxes of a row are edited like rows of one. */
export const taxForm = -1

const preference = 'recalculate'
const parse = (xml: string): Element | undefined => readXml(`<Root>${xml}</Root>`)
const taxesIn = (root?: Element): Element[] => elementsOf(root, 'Tax')

/** Each tax by the names of its values. */
export const readTaxes = (xml = ''): Record<string, string>[] =>
  taxesIn(parse(xml)).map((tax) => Object.fromEntries([...tax.children].map(({ nodeName, textContent }) => [nodeName, textContent ?? ''])))

const writeTaxRow = (tax: Element, domID?: string | null, isWanted: (value: Element) => boolean = () => true): string => {
  const values = [...tax.children].filter(isWanted).map(({ outerHTML }) => outerHTML)
  return writeXml(`Detail${taxForm}`, values.join(''), domID ? { domID, dbID: domID } : {})
}

/** The taxes as rows. They came with the row that they belong to, so none of them is new. */
export function taxRows(xml: string): string[] {
  const taxes = taxesIn(parse(xml))
  const domIDs = domIDsOf(taxes)
  return taxes.map((tax, index) => writeTaxRow(tax, domIDs[index]))
}

/** Whether the server reckons the taxes anew with every change of their row; else they stay as they were entered. */
export const isRecalculated = (xml: string): boolean => {
  const root = parse(xml)
  return root !== undefined && textOf(root, preference).trim().toLowerCase() === 'true'
}

/**
 * The same taxes with the values of these rows, which are in the same order; another environment may have added some behind them. What else
 * the server said of them stays.
 */
export function changeTaxes(xml: string, rows: readonly DetailRow[]): string {
  const root = parse(xml)
  if (!root) return xml
  const taxes = taxesIn(root)
  const add = (name: string, place: Element): Element => place.appendChild(place.ownerDocument.createElement(name))
  for (const [index, { domID, fields }] of rows.entries()) {
    const tax = taxes[index] ?? add('Tax', elementOf(root, taxField) ?? root)
    if (!taxes[index]) tax.setAttribute('domID', domID)
    for (const [name, { value, xml: inside }] of fields) {
      if (name === attributeNode || inside !== undefined) continue
      const child = [...tax.children].find(({ nodeName }) => nodeName === name) ?? add(name, tax)
      if (child.textContent !== value) child.textContent = value
    }
  }
  return root.innerHTML
}

/** The same taxes with the other answer to the question whether they are reckoned anew. */
export function setRecalculated(xml: string, isWanted: boolean): string {
  const root = parse(xml)
  const taxes = elementOf(root, taxField)
  if (!root || !taxes) return writeXml(taxField, writeXml(preference, String(isWanted))) + xml
  const said = elementOf(taxes, preference) ?? taxes.insertBefore(taxes.ownerDocument.createElement(preference), taxes.firstChild)
  said.textContent = String(isWanted)
  return root.innerHTML
}

export const writeTaxes = (rows: readonly Record<string, string>[], isWanted: boolean): string =>
  writeXml(
    taxField,
    writeXml(preference, String(isWanted)) + rows.map((row, index) => writeXml('Tax', row, { domID: String(index + 1) })).join(''),
  )

interface TaxChange extends Omit<EditedForm, 'formType' | 'keys'> {
  field: string
  /** Of the row to which the tax belongs, and the number of the tax there. */
  domID: string
  line: string
  /** Its fields as parameters, and the row itself with all its taxes. */
  fields: string
  detail: string
}

/** Some servers encode their answer like a query. */
const decode = (text: string): string => (/^\s*%3C/i.test(text) ? (new URLSearchParams(`_=${text.trim()}`).get('_') ?? '') : text)

/** An empty value says nothing of what stands there. */
const isSaid = ({ textContent }: Element): boolean => Boolean(textContent?.trim())

/** The taxes that an answer speaks of, as they lie in their row or as rows of a form. A single one needn't say which: it is the one that has changed. */
function changedTaxes(root: Element): string[] {
  const taxes = [...taxesIn(root), ...elementsOf(root, `Detail${taxForm}`)]
  const domIDs = taxes.length > 1 ? domIDsOf(taxes) : taxes.map((tax) => tax.getAttribute('domID'))
  return taxes.map((tax, index) => writeTaxRow(tax, domIDs[index], isSaid))
}

/** What follows from the new value of a tax, for the taxes of the same row. */
export const taxItemChange: Exchange<TaxChange, FormRows> = {
  needs: 'answer',
  method: 'POST',
  path: '/vetra/WebWXPRequestHandlerServlet',
  body: 'form',
  parameters({ object, form, editorId, mode, field, domID, line, fields, detail }) {
    const header = {
      objName: object,
      pageContext: '2',
      objContext: String(form),
      editFlag: mode,
      focusedColumn: field,
      keyValue: domID,
      taxKeyValue: line.trim(),
      taxInFocus: 'true',
      forcedconfirm: 'false',
      isSaveNConitinue: 'false',
    }
    return {
      ...Object.fromEntries(new URLSearchParams(fields)),
      OBJ_NAME: object,
      OBJ_CTX: String(form),
      PAGE_CTX: '2',
      ACTION: 'ITEM_CHANGE',
      CHG_STR: ChangeSetEnvelope(writeChangeSetHeader(header), detail),
      FIELD_NAME: field,
      EDITOR_ID: editorId,
      dummyInt: String(Math.random()),
    }
  },
  read(text) {
    const root = readStep(decode(text))
    const rows = root ? changedTaxes(root) : []
    // Without its taxes the row would be booked with the percentage that was typed, and the tax of before.
    if (!rows.length && root && firstRow(root)) throw new Error('A row without its taxes.')
    return rows.length ? { kind: 'rows', xml: writeXml('Root', rows.join('')) } : { kind: 'no rows' }
  },
  errors: itemChange.errors,
}

/** What a tax environment is called: the bare text. */
export const taxDescription: Exchange<{ object: string; environment: string }, string> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/ZynEditorHandlerServlet',
  body: 'form',
  parameters: ({ object, environment }) => ({ OBJ_NAME: object, ACTION: 'GET_TAXENV_DESCRIPTION', TAX_ENV: environment }),
  read(text) {
    const name = wordsIn(text)
    if (!/\p{L}/u.test(checkNull(name))) throw new Error('No name of a tax.')
    return name
  },
}
