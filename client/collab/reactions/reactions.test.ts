/*
 * Runs the reaction button in a browser page against a test server that can be told to fail.
 * Before each test the server starts afresh and a user is entered; show() then puts a loaded
 * plugin for post P1 on the page. The tests act by taps, keys and touches, and judge by the
 * button's text, the counts and the messages caught by a spy.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { ZynReactionPlugin } from './ZynReactionPlugin.ts'

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

/**
 * Can be called twice in one test, which gives a second plugin with its own state for the same
 * post. Its signal is never aborted.
 */
async function show() {
  const say = vi.fn(async () => {})
  const until = new AbortController().signal
  const plugin = new ZynReactionPlugin({ ...mainEdition, say }, { post: 'P1', user: 'demo', server: '', until })
  document.body.append(plugin.button, plugin.counts)
  await plugin.load()
  return { plugin, say }
}

test('a tap likes a post, a key chooses among six, and what the server refuses is taken back', async () => {
  const { plugin, say } = await show()
  // Reads the count from the page, or 0 where it has no number, so the test holds whatever
  // reactions P1 starts with.
  const before = Number(plugin.counts.textContent?.match(/\d+/)?.[0] ?? 0)
  plugin.button.click()
  plugin.button.click() // the second one counts only once the first has its answer
  await expect.element(page.getByRole('button', { name: `${before + 1} reactions: who reacted` })).toBeVisible()
  expect([plugin.button.textContent, plugin.button.ariaPressed]).toEqual(['👍Like', 'true'])
  plugin.button.focus()
  await userEvent.keyboard('{ArrowUp}{Tab}{Enter}')
  await expect.poll(() => plugin.button.textContent).toBe('❤️Love')
  // Tapping one's own reaction deletes it. With that refused, the button has to show Love again.
  await letFail([{ what: 'refused', action: 'Delete_Reaction' }])
  plugin.button.click()
  await expect.poll(() => say.mock.calls).toEqual([['The server has refused this.']])
  expect(plugin.button.textContent).toBe('❤️Love')
})

test('who has reacted before doesn’t react a second time because that couldn’t be loaded', async () => {
  const first = await show()
  const { textContent: before } = first.plugin.counts
  first.plugin.button.click()
  await expect.poll(() => first.plugin.counts.textContent).not.toBe(before)
  const total = first.plugin.counts.textContent
  // Both failures are used up before the second tap, which then finds the earlier like instead of
  // adding another.
  await letFail({ what: 'status 500', action: 'GET_REACTIONS_DATA', times: 2 })
  const { plugin, say } = await show()
  plugin.button.click()
  await expect.poll(() => say.mock.calls.length).toBe(1)
  plugin.button.click()
  await expect.poll(() => plugin.button.textContent).toBe('👍Like')
  expect(plugin.counts.textContent).toBe(total)
})

test('a finger that trembles has only held the button: the six stay, and none of them is chosen', async () => {
  const { button } = (await show()).plugin
  const touch = (type: string, clientX: number): boolean => {
    const touches = [new Touch({ identifier: 1, target: button, clientX, clientY: 9 })]
    return button.dispatchEvent(new TouchEvent(type, { touches, cancelable: true }))
  }
  // The finger starts at 9. Moves to 12 and 7 are 3 and 2 pixels away and count as holding still;
  // 90 is a real slide, and letting go there closes the six.
  button.dispatchEvent(new PointerEvent('pointerdown', { pointerType: 'touch', clientX: 9, clientY: 9 }))
  touch('touchmove', 12)
  const bar = page.getByRole('group', { name: 'React' })
  await expect.element(bar).toBeVisible()
  touch('touchmove', 7)
  touch('touchend', 7)
  await expect.element(bar).toBeVisible()
  expect(button.ariaPressed).toBe('false')
  touch('touchmove', 90)
  touch('touchend', 90)
  await expect.element(bar).not.toBeInTheDocument()
})
