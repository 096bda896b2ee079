/*
 * Runs setSwipePosition on actions read from XML and checks both strips, then the alert about a
 * place that is no number.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { readXml } from '../../../kit/texts/xml.ts'
import { readAction } from '../../../wire/details/ActionInfoBean.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { setSwipePosition } from './rowActions.ts'

test('actions stand on the strips by their place; one that can not be read is told', async () => {
  const places = { second: ' 2 ', third: '2', first: '1', left: '-1', none: '0', absent: 'null', wrong: 'x' }
  const write = ([title, place]: string[]): string => `<a formNo="1" title="${title}" service_handler="2" swipe_position="${place}"/>`
  const details = new ObjDetails('sales_order')
  details.createActionWrapper(Object.entries(places).map((one) => readAction(readXml(write(one))!)))
  const { left, right } = setSwipePosition(details)
  // " 2 " and "2" both count as 2, and the stable sort keeps them as written; "1" moves ahead of
  // them. "0" and "null" land on neither side.
  expect([left, right].map((side) => side.map(({ title }) => title))).toEqual([['left'], ['first', 'second', 'third']])
  const alert = page.getByRole('alertdialog')
  await expect.element(alert).toHaveTextContent('parsing : x (wrong)')
  await alert.getByRole('button').click()
})
