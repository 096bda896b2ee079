import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { forgetUser } from '../../../kit/ofUser.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { writeLookup } from '../../../wire/lookups/lookup.ts'
import { type PophelpDescriptor, readDescriptor } from '../../../wire/lookups/PophelpDescriptor.ts'
import { tell } from '../../core/news.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { FormDataModel } from '../record/FormDataModel.ts'
import { type LookupManner, lookupRows, type PophelpInfoRequest } from './lookupRows.ts'

const none = readDescriptor(document.createElement('popup'))
/** Each test has an object of its own: nothing is on the device yet. */
let object = ''
const asked = vi.spyOn(globalThis, 'fetch')
const requests = (): number => asked.mock.calls.filter(([url, sent]) => /_POPHELP&/.test(`${url}&${sent?.body}`)).length

async function values(
  fields: Record<string, string>,
  lookup: Partial<PophelpDescriptor> = {},
  manner: LookupManner & Pick<PophelpInfoRequest, 'parent'> = {},
): Promise<string> {
  const model = new FormDataModel()
  model.setDomId('1')
  for (const [name, value] of Object.entries(fields)) model.setFieldValue(`Detail2.1.${name}`, value)
  const descriptor = { ...none, FIELD_NAME: 'ITEM_CODE', SQL_INPUT: ':PRICE_LIST,:ITEM_CODE,:SITE.SITE_CODE,CURRENCY', ...lookup }
  const entry = model.getWizardDetailXml(object, 2, '1')
  const answer = await lookupRows(
    { object, form: 2, field: 'item_code', descriptor, entry, model, parent: manner.parent, editorId: 'DEMO1' },
    manner,
  )
  return answer.kind === 'reply' ? answer.reply.map(({ code }) => code).join() : answer.kind
}
/** The server's next list has this one code. */
const serve = (code: string): Promise<void> => letFail({ what: 'text', action: 'OBJ_POPHELP', message: writeLookup([{ code }]) })

beforeEach(async () => {
  openStartPage()
  object = `order_${Math.random()}`
  await startAfresh()
  await enter('DEMO')
  asked.mockClear()
})
afterEach(() => startAfresh())

test('a list is asked for once for all that it depends on, and by lists and suggestions alike', async () => {
  const retail = { price_list: 'R', site_code: 'S1', currency: 'EUR', item_code: '' }
  await serve('retail')
  expect(await values(retail)).toBe('retail')
  expect(await values({ ...retail, currency: 'USD', item_code: 'cof' }, {}, { suggests: true })).toBe('retail')
  await serve('other site')
  expect(await values({ ...retail, site_code: 'S2' })).toBe('other site')
  // Joined without care, the values of these would be the same.
  await serve('no site')
  expect(await values({ price_list: 'R_S1', site_code: '' })).toBe('no site')
  await serve('no list')
  expect(await values({ price_list: '', site_code: 'R_S1' })).toBe('no list')
  expect(requests()).toBe(4)

  forgetUser()
  expect(await values(retail)).toBe('retail')
  expect(requests()).toBe(4)
})

test.each([
  ['in the address', 'short', 'GET'],
  ['in the body where it is too long', 'long '.repeat(1000), 'POST'],
])('suggestions tell the server the whole form, %s', async (_, remark, method) => {
  await values({ remark, currency: 'EUR' }, {}, { suggests: true })
  const [url, sent] = asked.mock.calls.find(([url, sent]) => /AUTO_SEARCH_POPHELP/.test(`${url}${sent?.body}`))!
  const told = new URLSearchParams(method === 'GET' ? String(url).split('?')[1] : String(sent?.body))
  expect(sent?.method).toBe(method)
  expect(told.get('PARAMXML')).toContain('<![CDATA[EUR]]></currency>')
})

test('a newer list takes the place of the old one, which serves as long as none comes', async () => {
  await letFail({ what: 'error', action: 'OBJ_POPHELP' })
  expect(await values({})).toBe('refused')
  await serve('old')
  expect(await values({})).toBe('old')
  await letFail({ what: 'status 500', action: 'OBJ_POPHELP' })
  expect(await values({}, {}, { fresh: true })).toBe('old')
  await serve('new')
  expect(await values({}, {}, { fresh: true })).toBe('new')
  expect(await values({})).toBe('new')
})

test('rows of a data model pass the filter of their lookup, whatever the form holds', async () => {
  const rows = ["it's", 'North', 'South'].map((region, index) => ({ code: index + 1, region }))
  await ZynStorage.setItem('DATA_MODEL_FILES', '{"items":"items.json"}')
  await ZynStorage.setItem('DATA_MODEL_STR-items.json', JSON.stringify({ DETAILS: rows }))
  const lookup = { DATA_MODEL_NAME: 'items', FILTER_EXPR: 'REGION==:Region:' }
  expect(await values({ region: 'South' }, lookup)).toBe('3')
  expect(await values({ region: "it's" }, lookup)).toBe('1')
  expect(await values({ region: "' || 1==1 || '" }, lookup)).toBe('')
  // A row of a sub-form that has no region of its own has that of the row to which it belongs.
  const parent = () => ({ region: 'North' })
  expect([await values({ region: 'South' }, lookup, { parent }), await values({ region: '' }, lookup, { parent })]).toEqual(['3', '2'])
  expect(requests()).toBe(0)

  // A newer one has come.
  await ZynStorage.setItem('DATA_MODEL_STR-items.json', JSON.stringify([{ code: 4, region: 'South' }]))
  tell('data models loading', { status: '' })
  expect(await values({ region: 'South' }, lookup)).toBe('4')
})
