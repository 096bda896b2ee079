/*
 * Scrolls a real box and reads the header's class after each step. The steps share one scroller,
 * and movement is measured from the last position that counted, so their order matters.
 */
import { expect, test } from 'vitest'
import { applyHeadRoomEffect } from './headroom.ts'

test('the header goes while the user reads on, and is back when he needs it', async () => {
  const box = document.createElement('div')
  box.style.cssText = 'height: 200px; overflow: auto'
  box.innerHTML = '<header style="height: 120px"><input></header><div style="height: 3000px"></div>'
  document.body.append(box)
  const header = box.querySelector('header') as HTMLElement
  const ended = new AbortController()
  applyHeadRoomEffect(header, [box], { tolerance: 5, offset: 100, until: ended.signal })

  const hidesAt = async (top: number): Promise<boolean> => {
    box.scrollTop = top
    await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))
    return header.classList.contains('slideUp')
  }
  // The header is 120 high, which outweighs the offset: 110 still shows it. From 300 to 297 is
  // within the tolerance and 300 stays the mark, so 280 counts as 20 up.
  const way = [90, 110, 300, 297, 280, 500, 60]
  const hidden = []
  for (const top of way) hidden.push(await hidesAt(top))
  expect(hidden).toEqual([false, false, true, true, false, true, false])

  await hidesAt(500)
  header.querySelector('input')?.focus({ preventScroll: true })
  expect(await hidesAt(700)).toBe(false)

  ended.abort()
  header.querySelector('input')?.blur()
  expect(await hidesAt(900)).toBe(false)
  box.remove()
})
