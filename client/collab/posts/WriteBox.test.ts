import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, push, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { ZynPushChannel } from '../../core/push/ZynPushChannel.ts'
import { session } from '../../core/session.ts'
import { allGroups, fetchGroups } from '../groups/knownGroups.ts'
import { ZynMobileCollabFeedDetailPanel } from './ZynMobileCollabFeedDetailPanel.ts'

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  Object.assign(session.user, { userID: 'DEMO', empName: 'Renée Martin' })
})

test('who chooses a photo for the next post while the last one is on its way keeps it', async () => {
  await fetchGroups()
  const group = { ...allGroups().find(({ id }) => id === 'G17')!, mayPost: 'A' }
  new ZynMobileCollabFeedDetailPanel(undefined, group, [{ id: 'CARTON', name: 'carton.jpg' }]).enter()
  const box = page.getByPlaceholder('Write a post')
  await box.fill('Gate 3 is closed')
  await letFail({ what: 'late', action: 'Discussion', ms: 1500 })
  await page.getByRole('button', { name: 'Post', exact: true }).click()
  await box.fill('Gate 4, too')
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await expect.element(page.getByRole('dialog')).toBeVisible()
  const input = document.querySelector<HTMLInputElement>('#fileInput')!
  input.click = () => {
    const given = new DataTransfer()
    given.items.add(new File(['x'], 'gate 4.jpg'))
    input.files = given.files
    input.dispatchEvent(new Event('change'))
  }
  await page.getByRole('button', { name: 'Any type' }).click()
  await expect.element(page.getByText('gate 4.jpg')).toBeVisible()
  await expect.poll(() => document.querySelector('.post p')?.textContent).toBe('Gate 3 is closed')
  expect([page.getByText('gate 4.jpg').query() !== null, document.querySelectorAll('#soc-discussion-panel .document').length]).toEqual([
    true,
    0,
  ])
})

test('what a colleague writes stands there at once, however the server wraps its message', async () => {
  ZynPushChannel.open(location.origin, 'DEMO')
  await fetchGroups()
  const group = new ZynMobileCollabFeedDetailPanel(undefined, allGroups().find(({ id }) => id === 'G17')!)
  group.enter()
  const tell = (words: string): string =>
    `GROUP=G17~SEP~POST=<ROOT><POST_MSG>${words}</POST_MSG><POST_OWNER_NAME>Ann Lee</POST_OWNER_NAME></ROOT>`
  await push({ room: 'DEMO', message: { type: 'DEFAULT', data: tell('Gate 3 is closed') } })
  await expect.element(page.getByText('Gate 3 is closed')).toBeVisible()
  await push({ room: 'DEMO', message: tell('Gate 4, too') })
  await expect.element(page.getByText('Gate 4, too')).toBeVisible()
  group.leave()
  ZynPushChannel.close()
})
