/*
 * Runs PlacedRows in a real document with 300 rows, each holding an input, and counts the calls of
 * its draw function. One pass covers the first drawing, a row asked for from far down, and a
 * shorter list shown while an input has the focus.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import '../../../kit/parts.css'
import { PlacedRows } from './PlacedRows.ts'

const ids = Array.from({ length: 300 }, (_, index) => String(index))

test('of a long list the rows near the window are drawn, and any other when it is asked for; whoever types in one isn’t disturbed', async () => {
  const over = new AbortController()
  const drawn = vi.fn((row: string) => {
    const element = Object.assign(document.createElement('div'), { className: 'row' })
    element.append(Object.assign(document.createElement('input'), { value: row }))
    return element
  })
  const placed = new PlacedRows(drawn, over.signal)
  onTestFinished(() => {
    over.abort()
    placed.element.remove()
  })
  document.body.append(placed.element)
  placed.show(ids)
  const input = placed.bringOut('200')!.querySelector('input')!
  // The first 15 come from `show` and one more from `bringOut`; the observer reports later, so it
  // has added none yet.
  expect(drawn.mock.calls.length).toBeLessThan(40)
  const order = (): string[] => [...placed.element.querySelectorAll('input')].map(({ value }) => value)
  expect(order()).toEqual(order().toSorted((one, other) => Number(one) - Number(other)))

  input.focus()
  const left = vi.fn()
  input.addEventListener('blur', left)
  placed.show(ids.filter((id) => Number(id) % 2 === 0))
  await vi.waitFor(() => expect(drawn.mock.calls.flat()).toContain('204')) // the window has followed the input
  // Row 200 is even and stays in place, so its input never loses the focus, while odd rows are
  // gone and can't be brought out.
  expect([left.mock.calls.length, placed.bringOut('1'), order().filter((id) => Number(id) % 2)]).toEqual([0, undefined, []])
})
