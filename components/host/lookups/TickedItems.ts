import type { TreeItem } from './QVTreeviewComponent.ts'

/** A code; an item without one stands for itself. */
type Key = string | TreeItem

/** What is ticked in a tree. Somebody may stand in several of its branches: he is ticked in all of them, or in none. */
export class TickedItems {
  readonly #ticked = new Set<Key>()
  readonly #places = new Map<Key, TreeItem[]>()
  readonly #above = new Map<Key, TreeItem[]>()

  constructor(
    items: readonly TreeItem[],
    private readonly codeOf: (item: TreeItem) => string,
    selected: ReadonlySet<string>,
  ) {
    const note = (item: TreeItem, parent?: TreeItem): void => {
      const key = this.#keyOf(item)
      this.#places.set(key, [...(this.#places.get(key) ?? []), item])
      if (parent) this.#above.set(key, [...(this.#above.get(key) ?? []), parent])
      if (typeof key === 'string' && selected.has(key)) this.#ticked.add(key)
      for (const child of item.children ?? []) note(child, item)
    }
    for (const item of items) note(item)
  }

  #keyOf = (item: TreeItem): Key => this.codeOf(item).trim() || item

  has(item: TreeItem): boolean {
    return this.#ticked.has(this.#keyOf(item))
  }

  /** With all that lies below it. What lies above is ticked once all below that is, and not before. */
  toggle(item: TreeItem): void {
    const isTicked = !this.has(item)
    const changed = new Set<Key>()
    const change = (key: Key): void => {
      if (isTicked) this.#ticked.add(key)
      else this.#ticked.delete(key)
    }
    const changeBelow = (one: TreeItem): void => {
      const key = this.#keyOf(one)
      if (changed.has(key)) return
      changed.add(key)
      change(key)
      for (const place of this.#places.get(key) ?? []) place.children?.forEach(changeBelow)
    }
    const changeAbove = (key: Key): void => {
      for (const parent of this.#above.get(key) ?? []) {
        if (this.has(parent) === isTicked || (isTicked && !parent.children?.every((child) => this.has(child)))) continue
        change(this.#keyOf(parent))
        changeAbove(this.#keyOf(parent))
      }
    }
    changeBelow(item)
    for (const key of changed) changeAbove(key)
  }
}
