/*
 * Checks that follow() listens to a stream exactly while its element is in the page, including one
 * created before its class was defined.
 */
import { Subject } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { HostElement } from './HostElement.ts'

test('a stream is heard once, and only in the page, also by an element that stood there before its file came', () => {
  const stream = new Subject<void>()
  const heard = vi.fn()
  const late = document.createElement('late-element')
  document.body.replaceChildren(late)
  // Defining the class upgrades the element in place, so its constructor runs while it already
  // stands in the page.
  customElements.define(
    'late-element',
    class extends HostElement {
      constructor() {
        super()
        this.follow(stream, heard)
      }
    },
  )
  stream.next()
  expect(heard).toHaveBeenCalledTimes(1)
  late.remove()
  stream.next()
  expect(heard).toHaveBeenCalledTimes(1)
  // Back in the page it listens again, and one more value makes 2 calls, not 3.
  document.body.append(late)
  stream.next()
  expect(heard).toHaveBeenCalledTimes(2)
})
