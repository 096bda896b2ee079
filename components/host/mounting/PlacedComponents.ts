import { holdEntry } from '../../../kit/openEntries.ts'
import type { HostComponent } from './HostComponent.ts'

/** Methods are there once the component's file has come. */
export type ComponentElement = HTMLElement & Pick<HostComponent, 'pluginMetadata' | 'pluginEvtEmitter'> & Partial<HostComponent>

interface Placed {
  key: string
  element: ComponentElement
  place: Element
  /** What is entered in it doesn't count any more. */
  release(): void
  /** Its page has put it aside, to show it again. */
  isAside: boolean
  /** Until it is shown in its new place. */
  waiting?: ReturnType<typeof setTimeout>
}

/** The components of one user. They live on outside the document; one of each key can be found again. */
export class PlacedComponents {
  readonly #all = new Set<Placed>()
  readonly #byKey = new Map<string, Placed>()

  find(key: string): ComponentElement | undefined {
    return this.#byKey.get(key)?.element
  }

  /** One that had the key before stays where it is, and can't be found by it any more: it can only be ended. */
  place(key: string, element: ComponentElement, place: Element): void {
    const one = { key, element, place, release: holdEntry(element), isAside: false }
    this.#all.add(one)
    this.#byKey.set(key, one)
    this.#show(one)
  }

  placeAgain(key: string, place: Element, delay: number): void {
    const one = this.#byKey.get(key)
    if (!one) return
    clearTimeout(one.waiting)
    Object.assign(one, { place, isAside: false, waiting: setTimeout(() => this.#show(one), delay) })
  }

  putAside(key: string): void {
    const one = this.#byKey.get(key)
    if (!one) return
    clearTimeout(one.waiting)
    one.isAside = true
  }

  /** The last one of that key; after it those that had the key before, one each time. */
  end(key: string): void {
    const one = this.#byKey.get(key) ?? [...this.#all].filter((other) => other.key === key).at(-1)
    if (one) this.#end(one)
  }

  endAll(): void {
    for (const one of this.#all) this.#end(one)
  }

  /** What was in its place goes, unless its page has put it aside. */
  #show(one: Placed): void {
    const { element, place } = one
    for (const other of this.#all) {
      const isThere = other.place === place || place.contains(other.element)
      if (other !== one && isThere && !other.isAside) this.#end(other)
    }
    place.replaceChildren(element)
  }

  #end(one: Placed): void {
    clearTimeout(one.waiting)
    one.release()
    this.#all.delete(one)
    if (this.#byKey.get(one.key) === one) this.#byKey.delete(one.key)
    one.element.destroy?.()
    one.element.remove()
  }
}
