import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { readAction } from '../../../wire/details/ActionInfoBean.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { changeOf, isDone, setSwipePosition } from './rowActions.ts'

function action(attributes: Record<string, string>) {
  const element = document.createElement('action')
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value)
  return readAction(element)
}

test('actions stand on the strips by their place; one that can not be read is told', async () => {
  const places = { second: ' 2 ', third: '2', first: '1', left: '-1', none: '0', absent: 'null', wrong: 'x' }
  const { left, right } = setSwipePosition(Object.entries(places).map(([title, place]) => action({ title, swipe_position: place })))
  expect([left, right].map((side) => side.map(({ title }) => title))).toEqual([['left'], ['first', 'second', 'third']])
  const alert = page.getByRole('alertdialog')
  await expect.element(alert).toHaveTextContent('parsing : x (wrong)')
  await alert.getByRole('button').click()
})

const details = new ObjDetails('sales_order')
Object.assign(details.object, { confirmCol: 'status', confirmVal: 'C' })

test.each([
  ['Print', '2', { column: 'printed', value: 'Y' }, { column: 'printed', value: 'Y' }],
  ['Confirm', '2', { column: ' ', value: '' }, { column: 'status', value: 'C' }],
  ['confirm', '2', { column: '', value: '' }, undefined],
  ['Close', '2', { column: '', value: '' }, undefined],
  ['Confirm', '2', undefined, undefined],
  ['Confirm', '1', { column: 'status', value: 'C' }, undefined],
])('"%s" by handler %s that answers %j changes %j', (title, handler, answered, expected) => {
  expect(changeOf(action({ title, service_handler: handler }), details.object, answered)).toEqual(expected)
})

test('an action that every record has behind it is done', () => {
  const confirm = action({ title: 'Confirm' })
  expect([[{ status: 'C' }], [{ status: 'C' }, { status: 'D' }]].map((records) => isDone(confirm, details.object, records))).toEqual([
    true,
    false,
  ])
})
