/*
 * Checks the place and size of the sliding panel for its three directions, that its footer stays
 * in view, and that a tap beside it closes it. The real style sheets decide the boxes, so they are
 * imported.
 */
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { html } from 'lit'
import { expect, test } from 'vitest'
import { page as screen, userEvent } from 'vitest/browser'
import { ZynSliderPopupPanel } from './ZynSliderPopupPanel.ts'

// In a window of 1000 by 1200, 40 percent gives 400 by 480; from the right that starts at 1000 -
// 400 = 600, in the centre at 300 and 360. In 390 by 844 it would be only 156 by 337.6, so the
// smallest size of 320 by 400 holds.
test.each([
  ['leftToRight', 390, 844, [0, 0, 320, 400]],
  ['leftToRight', 1000, 1200, [0, 0, 400, 480]],
  ['rightToLeft', 1000, 1200, [600, 0, 400, 480]],
  ['rightToCenter', 1000, 1200, [300, 360, 400, 480]],
] as const)('a panel that slides in from %s, in a window of %i px', async (slide, width, height, place) => {
  await screen.viewport(width, height)
  const left = new AbortController()
  const panel = new ZynSliderPopupPanel(40, 40, slide)
  panel.setTitle('Filter Inbox')
  panel.setHeaderAt(html`<button class="button">Edit</button>`, 1)
  panel.setContent(html`<div style="height: 2000px">Orders</div>`)
  panel.setFooter('3 of 40')
  panel.show(left.signal)
  for (const animation of panel.element.getAnimations()) animation.finish()
  const { x, y, width: wide, height: high } = panel.element.getBoundingClientRect()
  expect([x, y, wide, high]).toEqual(place)
  // The content is 2000 px high, far more than the panel, so the footer is in view only if the
  // content scrolls by itself.
  await expect.element(screen.getByText('3 of 40')).toBeInViewport()
  await userEvent.click(document.documentElement, { position: { x: width - 5, y: height - 5 } })
  expect(panel.element.isConnected).toBe(false)
  left.abort()
})
