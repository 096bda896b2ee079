import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { addScreens, openScreen, type ScreenList } from '../../core/screens.ts'
import { session } from '../../core/session.ts'

const opened: unknown[] = []
const screen = (name: string) => async () => ({ open: (_: unknown, what: object) => void opened.push({ name, ...what }) })
addScreens({
  object: () => import('./MZynEditor.ts'),
  feed: screen('feed'),
  editor: screen('editor'),
  linkFrame: screen('linkFrame'),
  surveys: screen('surveys'),
  agreed: screen('agreed'),
} as unknown as ScreenList)

beforeEach(() => {
  openStartPage()
  session.user.userID = 'R&D'
  session.device.platform = 'ANDROID'
  localStorage.setItem('OFFLINE-OBJ-R&D', 'order,visit')
})
afterEach(() => {
  opened.length = 0
  session.device.platform = undefined
  localStorage.clear()
})

const object = (type: string, name = 'order') => ({ name, type, title: 'Orders', id: '' })

test.each([
  ['t', 'order', { name: 'feed', object: object('t') }],
  ['I', '/prices?year=2027', { name: 'linkFrame', title: 'Orders', address: '/prices?year=2027&USER_ID=R%26D' }],
  ['w', 'order', { name: 'editor', object: object('w'), mode: 'A', wizard: 'site=S1' }],
  ['P', 'order', { name: 'editor', object: object('P'), mode: 'A', wizard: 'site=S1' }],
  ['S', 'emp_survey', { name: 'surveys', object: object('S', 'emp_survey') }],
  ['S', 'survey_tracking', { name: 'agreed', object: object('S', 'survey_tracking') }],
  ['R', 'order', { name: 'editor', object: object('R'), mode: 'A', wizard: 'site=S1' }],
  ['?', 'order', 'This feature is not yet implemented in mobile edition.'],
])('the type %s of %s says how it opens', async (type, name, expected) => {
  const end = openScreen('object', { object: object(type, name), wizard: 'site=S1' })
  if (typeof expected === 'string') {
    await expect.element(page.getByRole('alertdialog')).toHaveTextContent(expected)
    await page.getByRole('alertdialog').getByRole('button').click()
  }
  await end
  expect(opened).toEqual(typeof expected === 'string' ? [] : [expected])
})

test('a phone remembers the type of an object that works without a network, from the first time on', async () => {
  for (const type of ['T', 't']) await openScreen('object', { object: object(type) })
  await openScreen('object', { object: object('T', 'customer') })
  expect([localStorage['order_OFFLINE-OBJTYPE'], localStorage['customer_OFFLINE-OBJTYPE']]).toEqual(['T', undefined])
})
