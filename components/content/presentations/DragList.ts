import Sortable from 'sortablejs'

/**
 * A list whose rows are put in order by their handles (`drag-icon`), by finger, mouse or arrow keys. `move` changes the list; whoever has
 * drawn the rows draws them again.
 */
export class DragList {
  readonly #sortable: Sortable

  constructor(
    private readonly list: HTMLElement,
    private readonly move: (from: number, to: number) => void,
  ) {
    let next: Node | null = null
    this.#sortable = Sortable.create(list, {
      handle: '.drag-icon',
      animation: 150,
      forceFallback: true,
      fallbackOnBody: true,
      onStart({ item }) {
        next = item.nextSibling
      },
      // Lit moves the rows itself, and must find them where it has drawn them.
      onEnd: ({ item, oldIndex = 0, newIndex = 0 }) => {
        list.insertBefore(item, next)
        if (oldIndex !== newIndex) move(oldIndex, newIndex)
      },
    })
    list.addEventListener('keydown', this.#onKey)
  }

  readonly #onKey = (event: KeyboardEvent): void => {
    const handle = (event.target as Element).closest('.drag-icon')
    const step = { ArrowUp: -1, ArrowLeft: -1, ArrowDown: 1, ArrowRight: 1 }[event.key]
    if (!handle || !step) return
    event.preventDefault()
    const rows = [...this.list.children]
    const from = rows.findIndex((row) => row.contains(handle))
    const to = from + step
    if (!rows[to]) return
    this.move(from, to)
    // The row has moved, and may have lost the focus by that.
    requestAnimationFrame(() => (handle as HTMLElement).focus())
  }

  end(): void {
    this.#sortable.destroy()
    this.list.removeEventListener('keydown', this.#onKey)
  }
}

export function moved<One>(all: readonly One[], from: number, to: number): One[] {
  const others = all.filter((_, place) => place !== from)
  return [...others.slice(0, to), all[from]!, ...others.slice(to)]
}
