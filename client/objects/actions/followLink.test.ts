import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { addScreens, type MenuEntry } from '../../core/screens.ts'
import { ObjDetails } from '../details/ObjDetails.ts'
import { followLink, linkedKey } from './followLink.ts'

const order = { key: 'SO-1:', keyNames: 'order_no:', data: { order_no: 'SO-1', cust_code: 'K7', site: 'S1' } }

// Each column's value gets a colon after it, so K7 and S1 make "K7:S1:". Case doesn't matter in
// column names, and "constructor", which every plain object inherits, must not pass for a column.
test.each([
  ['customer', 'cust_code.x, site.y', 'K7:S1:'],
  ['customer', 'cust_code', 'K7:'],
  ['customer', 'CUST_CODE.x', 'K7:'],
  // The order doesn't know it.
  ['customer', 'cust_code.x,region.y', ''],
  ['invoice', 'constructor.x', ''],
  // None is named.
  ['customer', '', 'SO-1:'],
  // To the same object
  ['Sales_Order', 'cust_code.x', 'SO-1:'],
  ['', 'cust_code.x', 'SO-1:'],
])('a link from an order to "%s" with the argument "%s" opens %s', (targetObject, linkArg, key) => {
  expect(linkedKey('sales_order', { targetObject, linkArg } as LinkActionInfoBean, order)).toBe(key)
})

test('a link to an object that no menu has opens it by the type that the server names, and nothing where it names none', async () => {
  openStartPage()
  await enter('DEMO')
  const opened: string[] = []
  const open = (_: unknown, { object }: { object: MenuEntry }) => void opened.push(`${object.name} ${object.type}`)
  addScreens({ editor: async () => ({ open }) })
  const entry = { name: 'picking_list', type: 'T', title: 'Picking lists', id: '' }
  // Kind 4 adds a record, so neither a record nor a key is needed here.
  const follow = (targetObject: string): Promise<void> =>
    followLink({ entry, details: ObjDetails.getObjDetails(entry.name), records: [], from: () => undefined }, {
      linkType: '4',
      linkArg: '',
      targetObject,
      title: 'Goods',
    } as LinkActionInfoBean)
  await letFail({ what: 'error', action: 'OBJ_WXP2MENU_DETAILS', message: 'Closed' })
  // Left pending on purpose: the alert has to be found and closed before the promise is awaited.
  const refused = follow('goods_return')
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Closed')
  await page.getByRole('alertdialog').getByRole('button').click()
  await refused
  // The same name succeeds after the refusal, so a failed request must not be remembered. The
  // empty name leads back to the entry itself, which keeps its type T.
  for (const name of ['goods_return', '']) await follow(name)
  expect(opened).toEqual(['goods_return W', 'picking_list T'])
})
