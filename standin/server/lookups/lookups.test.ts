/*
 * Plays a client that asks the server for lookups, data models and layouts, and checks what comes
 * back. `wines` fetches the choices of one column for given values, and `set` fills in a row that
 * is kept here between requests. The first test carries one order header through several requests,
 * so its steps depend on their order. Each test enters as DEMO and starts afresh afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { writeXml } from '../../../kit/texts/xml.ts'
import { formMetadata } from '../../../wire/details/formMetadata.ts'
import { scopeFile, scopeFiles } from '../../../wire/lookups/dataModels.ts'
import { type LookupRow, lookupList, lookupSuggestions } from '../../../wire/lookups/lookup.ts'
import { popHelp } from '../../../wire/lookups/popHelp.ts'
import { readDataModel } from '../../../wire/lookups/readDataModel.ts'
import { scopeData } from '../../../wire/lookups/scopeData.ts'
import { type DetailRow, readDetails, writeDetail } from '../../../wire/records/detailXml.ts'
import { itemChange } from '../../../wire/records/itemChange.ts'
import { nextForm } from '../../../wire/records/nextForm.ts'
import { type EditedForm, recordData } from '../../../wire/records/recordData.ts'
import { readErrors } from '../../../wire/refusal.ts'
import { enter, startAfresh } from '../instructions.ts'
import { send, sendForText } from '../send.ts'

const object = 'sales_order'
const edited: EditedForm = { object, form: 1, formType: '', editorId: 'DEMO17', mode: 'A', keys: '' }

/**
 * Asks the form for its lookups first, because `SQL_INPUT` names the columns that the choices
 * depend on. `values` then stand for the row being edited, and `exchange` decides between the
 * opened list and the suggestions.
 */
async function wines(values: Record<string, string>, exchange = lookupList): Promise<readonly LookupRow[]> {
  const lookup = (await send(popHelp, { object, shared: false })).find(({ FIELD_NAME }) => FIELD_NAME === 'wine_code')!
  const asked = { object, form: 1, field: 'WINE_CODE', input: lookup.SQL_INPUT, editorId: 'DEMO17', hosted: false }
  return send(exchange, { ...asked, entry: writeXml('Detail1', values) })
}
/**
 * Later entries of a Map win: a named field gets its new value and loses its attributes, the
 * others stay as they were.
 */
function set(row: DetailRow, values: Record<string, string>): void {
  const fields = Object.entries(values).map(([name, value]) => [name, { value, attributes: {} }] as const)
  row.fields = new Map([...row.fields, ...fields])
}

beforeEach(() => enter('DEMO'))
afterEach(() => startAfresh())

test('each price list has thousands of wines of its own; a customer with another one loses what he could choose before', async () => {
  const [retail, gastronomy] = [await wines({ price_list: 'R' }), await wines({ price_list: 'G', wine_code: 'W0' }, lookupSuggestions)]
  // Together with the next line this keeps both lists between 5001 and 5499 wines. The typed `W0`
  // must not shorten the suggestions, or the sum would be missed.
  expect(retail.length + gastronomy.length).toBe(10_500)
  expect(Math.min(retail.length, gastronomy.length)).toBeGreaterThan(5000)
  expect(Object.keys(retail[0]!)[0]).toBe('wine_code')
  // A price list that is not set counts as an empty value and not as no condition, so no wine
  // fits.
  expect(await wines({})).toEqual([])

  const [header] = readDetails(await sendForText(recordData, { ...edited, domID: '1' }), 1) as [DetailRow]
  // Does what a form does when a field is left: sends the whole header with the new value, then
  // takes over the fields of the reply, on which the next change builds. Only the fields in the
  // reply are returned.
  const change = async (values: Record<string, string>, field: string): Promise<Record<string, string>> => {
    set(header, values)
    const reply = await sendForText(itemChange, { ...edited, field, domID: '1', detail: writeDetail(header, object) })
    const changed = [...readDetails(reply, 1)[0]!.fields].map(([name, { value }]) => [name, value])
    set(header, Object.fromEntries(changed))
    return Object.fromEntries(changed)
  }
  const { price_list } = await change({ cust_code: 'C1008' }, 'cust_code')
  const { wine_code, wine_name } = (price_list === 'R' ? retail : gastronomy)[7]!
  expect(await change({ wine_code: wine_code! }, 'wine_code')).toMatchObject({ wine_name })
  set(header, { contacts: 'Cécile Hébert,Hervé Boucher' })

  const others = ['C1015', 'C1022', 'C1029', 'C1036', 'C1043']
  // Goes through the customers until one brings the other price list and then sends nothing more.
  // If none did, the expectation below would fail.
  for (const cust_code of others) if (header.fields.get('price_list')!.value === price_list) await change({ cust_code }, 'cust_code')
  const left = ['price_list', 'wine_code', 'wine_name', 'contacts'].map((name) => header.fields.get(name)!.value)
  expect(left).toEqual([price_list === 'R' ? 'G' : 'R', '', '', ''])

  // Puts the lost values back without an item change, so that nothing drops them and the check on
  // leaving the form has to refuse them itself.
  set(header, { wine_code: wine_code!, contacts: 'Cécile Hébert' })
  const refused = readErrors(await sendForText(nextForm, { ...edited, fields: '', detail: writeDetail(header, object) }))
  expect(refused?.map(({ field }) => field)).toEqual(['contacts', 'wine_code'])
})

test('components choose from long lists, from some of a list and from trees', async () => {
  const model = async (name: string) => {
    const { files } = await send(scopeFiles, { name, scopeParameters: '' })
    return readDataModel(await send(scopeFile, { path: files[0]! }))
  }
  const [wines, items, employees] = [await model('all_wines'), await model('items_of_category'), await model('employees')]
  // The 5000 rows are fewer than the 10,500 wines counted above: a model can stop at a limit of
  // its own.
  expect([wines.rows.length, wines.filter, items.filter]).toEqual([5000, '', 'category==:CATEGORY:'])
  expect(items.rows[0]).toMatchObject({ id: '11003', value: 'Olives "Taggiasca" in brine, 2.5 kg', category: 'Preserves' })
  // Lists must agree in length here, so each `{}` stands for one row of whatever content: two at
  // the top, the first with three below, of whom the first has two.
  expect(employees.rows).toMatchObject([{ empname: 'Åse Bjørnstad', children: [{ children: [{}, {}] }, {}, {}] }, { children: [{}, {}] }])
})

test('a layout names the file with the options of a column, or has them itself', async () => {
  const layout = await send(formMetadata, { object: 'customer', form: '1', tabType: 'F', editor: 'transaction' })
  const { source } = layout.ColumnObject.find(({ name }) => name === 'price_list')!
  expect(await send(scopeData, { user: 'DEMO', source })).toEqual([
    ['Retail 2027', 'R'],
    ['Gastronomy 2027', 'G'],
  ])
  // `price_list` is missing here because its layout only names a file.
  expect(layout.table_column.flatMap(({ name, values }) => (values ? name : []))).toEqual(['tastes', 'occasions', 'delivery_days'])
})
