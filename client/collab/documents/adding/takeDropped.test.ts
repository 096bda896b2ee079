/*
 * Fires drop events at the page and at a form and checks two things: whether the browser's own
 * handling was cancelled, and how often files were handed over.
 */
import { expect, test, vi } from 'vitest'
import { takeDropped } from './takeDropped.ts'

test('a file is taken where it falls on the form, and refused beside it; a form that isn’t shown leaves it to the page', () => {
  const left = new AbortController()
  const form = document.createElement('div')
  const take = vi.fn()
  takeDropped(form, { isOpen: () => true, take, until: left.signal })
  /** False: the browser must not open it. */
  const drop = (on: Element): boolean => {
    const dataTransfer = new DataTransfer()
    dataTransfer.items.add(new File(['.'], 'gate.jpg'))
    return on.dispatchEvent(new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer }))
  }
  // The form isn't in the document yet, so `drop` returns before `preventDefault` and the event
  // stays uncancelled.
  expect([drop(document.body), take.mock.calls.length]).toEqual([true, 0])
  document.body.append(form)
  expect([drop(document.body), take.mock.calls.length]).toEqual([false, 0])
  expect([drop(form), take.mock.calls.length]).toEqual([false, 1])
  left.abort()
  form.remove()
})
