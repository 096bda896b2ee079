/*
 * Checks that a popup with a close button ignores a tap beside it, and that one instance can be
 * shown again after its page's signal was aborted.
 */
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { expect, test } from 'vitest'
import { page as screen, userEvent } from 'vitest/browser'
import { ZynPopupPanel } from './ZynPopupPanel.ts'

test('a popup with an "x" stays until that is pressed, and another page can show it once its own was left', async () => {
  const popup = new ZynPopupPanel(true)
  popup.addWidget('Enter the code')
  const left = new AbortController()
  popup.show(left.signal)
  // Does nothing, as the element is already in the document; hence the single layer counted below.
  popup.show(left.signal)
  await userEvent.click(document.querySelector('.bgGlass') as Element, { position: { x: 5, y: 5 } })
  expect([popup.element.isConnected, document.querySelectorAll('.layer').length]).toEqual([true, 1])
  left.abort()
  popup.show()
  await screen.getByRole('button', { name: 'Close' }).click()
  expect(popup.element.isConnected).toBe(false)
})
