/*
 * Checks which column change an action is credited with once the server has answered, and when
 * records count as already changed. Both fall back on the shared `details.object`, where only the
 * confirm pair is filled in.
 */
import { expect, test } from 'vitest'
import { readXml } from '../../../kit/texts/xml.ts'
import { readAction } from '../../../wire/details/ActionInfoBean.ts'
import { ObjDetails } from '../details/ObjDetails.ts'
import { changeOf, isDone } from './changeOf.ts'

const action = (title: string, handler = '2') => readAction(readXml(`<a title="${title}" service_handler="${handler}"/>`)!)
const details = new ObjDetails('sales_order')
Object.assign(details.object, { confirmCol: 'status', confirmVal: 'C' })

// A complete answer wins over the known change. With the blank column " " the title "Confirm"
// leads to status C, but "confirm" finds nothing, as titles are looked up by exact case.
test.each([
  ['Print', '2', { column: 'printed', value: 'Y' }, { column: 'printed', value: 'Y' }],
  ['Confirm', '2', { column: ' ', value: '' }, { column: 'status', value: 'C' }],
  ['confirm', '2', { column: '', value: '' }, undefined],
  ['Close', '2', { column: '', value: '' }, undefined],
  ['Confirm', '2', undefined, undefined],
  ['Confirm', '1', { column: 'status', value: 'C' }, undefined],
])('"%s" by handler %s that answers %j changes %j', (title, handler, answered, expected) => {
  expect(changeOf(action(title, handler), details.object, answered)).toEqual(expected)
})

test('an action that every record has behind it is done', () => {
  const [confirmed, draft] = [{ data: { status: 'C' } }, { data: { status: 'D' } }]
  expect([[confirmed], [confirmed, draft]].map((records) => isDone(action('Confirm'), details.object, records))).toEqual([true, false])
})
