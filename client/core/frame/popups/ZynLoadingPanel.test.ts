/*
 * Checks the loading panel in both its modes: "M" with a message, progress and a button of its
 * caller, and "B" moved into an element of its caller. The wait is found by its status role, so
 * the tests also see whether one is left over or shown twice.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ZynLoadingPanel } from './ZynLoadingPanel.ts'

const sign = page.getByRole('status')
const overlay = document.createElement('section')
beforeEach(() => document.body.replaceChildren(overlay))

test('a long wait tells how far it is and lets the user go on without it', async () => {
  const panel = new ZynLoadingPanel('M')
  const moveOn = document.createElement('button')
  moveOn.onclick = vi.fn(() => panel.setLoading(false))
  panel.addWidget(moveOn)
  panel.setLoading(true)
  // The second call changes nothing, because a wait is already running. A second wait begun here
  // would leave the first without anyone to end it, and the status would still be found after the
  // click.
  panel.setLoading(true)
  panel.setMessage('Waiting for next activity to get complete')
  panel.setProgress('40')
  await expect.element(sign).toHaveTextContent('Waiting for next activity to get complete')
  await expect.element(page.getByRole('progressbar')).toHaveProperty('value', 40)
  await sign.getByRole('button').click()
  expect(moveOn.onclick).toHaveBeenCalledOnce()
  expect(sign.query()).toBeNull()
  // Ending the wait has put the message back to its default and taken the progress bar out, so
  // nothing of the first wait shows in this one.
  panel.setLoading(true)
  await expect.element(sign).toHaveTextContent('Loading')
  expect(page.getByRole('progressbar').query()).toBeNull()
  panel.setLoading(false)
})

test('in a panel of its caller it leaves the rest of the page usable', () => {
  const panel = new ZynLoadingPanel('B')
  panel.setLoading(true)
  // The wait is already running over the page, so it is ended and begun again inside the section.
  // That is why exactly one status is expected, and no glass.
  panel.setParentPanel(overlay)
  expect(sign.elements()).toEqual([panel.getPopup()])
  expect(overlay.contains(panel.getPopup())).toBe(true)
  expect(document.querySelector('.backgroundGlass')).toBeNull()
  panel.setLoading(false)
  expect(panel.getPopup()).toBeNull()
})
