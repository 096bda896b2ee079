/*
 * Shares a post through the real form and then asks the server whether it arrived. On the way it
 * tries to share with nobody, with the group the post came from, and with the same group twice,
 * and checks what the user is told each time.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { somePosts } from '../../../wire/social/posts.ts'
import { ask } from '../../core/requests/ask.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { openForm } from '../documents/openForm.ts'
import { ZynSharePlugin } from './ZynSharePlugin.ts'

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

test('a post goes with its documents to the groups that were picked, and to nobody it came from', async () => {
  const say = vi.fn(async () => {})
  const plugin = new ZynSharePlugin({ ...mainEdition, say })
  // CONTENTS is passed as JSON text, and the comma in the document's name must not split it in
  // two. G17 is the owner, which can't be picked.
  plugin.init({ POST_ID: 'P1', POST_DESCR: 'Look', GROUP_ID: 'G17', CONTENTS: JSON.stringify([{ ID: 'CARTON', NAME: 'a, b.jpg' }]) })
  openForm(plugin.getAddUI())
  const share = page.getByRole('button', { name: 'Share' })
  await share.click()
  await expect.poll(() => say.mock.lastCall).toEqual([expect.stringContaining('Please choose')])
  // "cold" finds the owner and is turned down, the first "damaged" is accepted without a message,
  // and the second is a duplicate.
  for (const [typed, told] of [
    ['cold', "Can't share to same group"],
    ['damaged', undefined],
    ['damaged', ' Already added'],
  ]) {
    // Without this the message of the round before would still be the last call.
    say.mockClear()
    await page.getByRole('combobox').fill(typed!)
    await expect.element(page.getByRole('option').first()).toBeVisible()
    await userEvent.keyboard('{Enter}')
    await expect.poll(() => say.mock.lastCall?.[0 as never]).toBe(told)
  }
  // Whom he has picked isn't lost by a wrong key.
  await userEvent.keyboard('{Escape}')
  await page.getByRole('button', { name: 'Keep', exact: true }).click()
  await share.click()
  await expect.poll(() => document.querySelector('.sharePopupPnl')).toBeNull()
  // G19 is the group picked by "damaged"; its newest entry has to carry the text and the document.
  const answer = await ask(somePosts, { group: 'G19', from: 1, range: 1 })
  expect(answer.kind === 'reply' && answer.reply[0]).toMatchObject({ message: 'Look', documents: [{ id: 'CARTON' }] })
})
