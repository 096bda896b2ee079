import { normalDomID } from '../../../wire/records/detailXml.ts'
import type { Field } from './FormDataModel.ts'
import type { FieldKey } from './fieldKey.ts'

type Draw = (field: Field) => void
interface Watched {
  key: FieldKey
  shown: Field
  draws: Set<Draw>
}

const nameOf = ({ form, domID, field }: FieldKey): string => `${form}.${normalDomID(domID)}.${field}`
const isSame = (one: Field, other: Field): boolean =>
  one.value === other.value &&
  one.xml === other.xml &&
  one.protect === other.protect &&
  one.visible === other.visible &&
  one.error === other.error

/** The fields that pages show: each is drawn again when there is something else to be shown of it. */
export class WatchedFields {
  readonly #watched = new Map<string, Watched>()
  readonly #ends = new WeakMap<AbortSignal, (() => void)[]>()

  constructor(private readonly read: (key: FieldKey) => Field) {}

  add(key: FieldKey, draw: Draw, until: AbortSignal): void {
    if (until.aborted) return
    const name = nameOf(key)
    const watched = this.#watched.get(name) ?? { key, shown: this.read(key), draws: new Set() }
    this.#watched.set(name, watched)
    watched.draws.add(draw)
    this.#endsOf(until).push(() => {
      watched.draws.delete(draw)
      if (!watched.draws.size) this.#watched.delete(name)
    })
  }

  /** One field, or all of them. */
  redraw(key?: FieldKey): void {
    for (const watched of key ? [this.#watched.get(nameOf(key))] : this.#watched.values()) {
      const field = watched && this.read(watched.key)
      if (!field || isSame(watched.shown, field)) continue
      watched.shown = field
      for (const draw of watched.draws) draw(field)
    }
  }

  /** One listener a page: each one more on a signal takes longer to add, which a form of a thousand fields would feel. */
  #endsOf(page: AbortSignal): (() => void)[] {
    const known = this.#ends.get(page)
    if (known) return known
    const ends: (() => void)[] = []
    this.#ends.set(page, ends)
    page.addEventListener('abort', () => {
      for (const end of ends) end()
    })
    return ends
  }
}
