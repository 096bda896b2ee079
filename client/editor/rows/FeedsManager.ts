import { type AutoSearch, isMatch } from '../../../wire/details/autoSearch.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'

type Test = (row: RecordRow) => boolean

/** The rows of a form's list, drawn or not, and which of them its user wants to see. */
export class FeedsManager {
  /** The same array as long as they are the same rows. */
  all: readonly RecordRow[] = []
  shown: readonly RecordRow[] = []
  readonly #tests = new Map<string, Test>()
  /** The user has been led to them, whatever he has left out. */
  readonly #broughtOut = new Set<string>()

  /** `show` puts them on screen. */
  constructor(private readonly show: (shown: readonly RecordRow[]) => void) {}

  /** The rows that there are now. */
  take(all: readonly RecordRow[]): void {
    if (all.length === this.all.length && all.every((row, index) => row === this.all[index])) return
    this.all = all
    this.#choose()
  }

  /** Leaves out what doesn't hold the test. There is one by each name, and none where `test` is missing. */
  narrow(name: 'search' | 'smart filter' | 'scan' | 'chosen', test?: Test): void {
    if (test) this.#tests.set(name, test)
    else if (!this.#tests.delete(name)) return
    this.#broughtOut.clear()
    this.#choose()
  }

  /** Leaves the rows that say this in one of their fields. */
  search({ field, match }: AutoSearch, value: string): void {
    this.narrow('search', value ? ({ fields }) => isMatch(fields.get(field)?.value, value, match) : undefined)
  }

  bringOut(...domIDs: readonly string[]): void {
    const shown = new Set(this.shown.map(({ domID }) => domID))
    const hidden = domIDs.filter((one) => !shown.has(one))
    for (const one of hidden) this.#broughtOut.add(one)
    if (hidden.length) this.#choose()
  }

  #choose(): void {
    const tests = [...this.#tests.values()]
    const isShown = (row: RecordRow): boolean =>
      tests.every((holds) => holds(row)) || this.#broughtOut.has(row.domID) || [...row.fields.values()].some(({ error }) => error)
    this.shown = this.all.filter(isShown)
    this.show(this.shown)
  }
}
