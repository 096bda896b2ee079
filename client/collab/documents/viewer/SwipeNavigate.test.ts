/*
 * Drives a strip of three pages with made-up pointer events in a real layout, and checks its page,
 * its offset and the calls of its listener.
 */
import { expect, test, vi } from 'vitest'
import { SwipeNavigate } from './SwipeNavigate.ts'

test('a strip of three pages follows the finger, keeps its page when it is turned, and ends where there is no other', () => {
  document.body.innerHTML = '<div style="width: 300px; overflow: hidden"><div style="display: flex"></div></div>'
  const viewport = document.body.firstElementChild as HTMLElement
  const strip = viewport.firstElementChild as HTMLElement
  strip.innerHTML = '<p style="flex: none; width: 100%">1</p>'.repeat(3)
  const moved = vi.fn()
  const until = new AbortController()
  const pages = new SwipeNavigate(viewport, strip, { threshold: 60, moved, until: until.signal })
  const left = (): number => new DOMMatrix(strip.style.transform).m41
  const point = (name: string, clientX: number): boolean =>
    viewport.dispatchEvent(new PointerEvent(name, { clientX, pointerId: 1, isPrimary: true, bubbles: true }))
  // Made-up events have no active pointer, for which the browser's own method would throw.
  viewport.setPointerCapture = () => {}
  const swipe = (distance: number): void => {
    point('pointerdown', 200)
    point('pointermove', 200 + distance)
    expect(left()).toBe((1 - pages.page) * viewport.clientWidth + distance)
    point('pointerup', 200 + distance)
  }

  // 80 passes the threshold of 60 but no page lies before the first; -40 is too short.
  for (const distance of [80, -40]) swipe(distance)
  expect([pages.page, left(), moved.mock.calls]).toEqual([1, 0, []])
  for (const _ of [1, 2, 3]) swipe(-90)
  expect([pages.page, left(), moved.mock.calls]).toEqual([3, -600, [[2], [3]]])
  // goTo(4) is ignored, so only the observer of the size can bring the strip to (1 - 3) * 200 =
  // -400.
  viewport.style.width = '200px'
  pages.goTo(4)
  expect(pages.page).toBe(3)
  return vi.waitFor(() => expect(left()).toBe(-400)).then(() => until.abort())
})
