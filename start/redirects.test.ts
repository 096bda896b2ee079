import { expect, test } from 'vitest'
import { addScreens } from '../client/core/screens.ts'
import { session } from '../client/core/session.ts'
import { pushNotificationRedirect, resumePendingRedirect } from './redirects.ts'

const opened: unknown[] = []
addScreens({
  home: async () => ({
    open(_, what) {
      opened.push(what)
      return { enter() {} } as never
    },
  }),
})

test('what a notification brings waits for the sign-in: a page is opened, a message shown, each once', async () => {
  await pushNotificationRedirect('EXP.orders/open')
  await pushNotificationRedirect('{"title":"Price list","message":"New <prices>"}')
  expect([opened, document.querySelector('[role=alertdialog]')]).toEqual([[], null])

  session.user.userID = 'DEMO'
  await resumePendingRedirect()
  void resumePendingRedirect()
  await expect.poll(() => document.body.textContent).toContain('New <prices>')
  document.querySelector('button')!.click()
  await resumePendingRedirect()
  expect(opened).toEqual([{ redirect: 'EXP.orders/open' }])
  expect(document.querySelector('[role="alertdialog"]')).toBeNull()
})
