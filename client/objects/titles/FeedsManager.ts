import { logged } from '../../../kit/log.ts'
import { text } from '../texts.ts'
import type { FeedEntry } from './FeedEntry.ts'

const isMapped = (entry: FeedEntry): boolean => entry.feedData.get('selected') === 'Y'
const show = (entries: readonly FeedEntry[], shown: boolean): void => {
  for (const entry of entries) entry.setVisible(shown)
}

/** Shows the rows of a feed form that have a value in a field, and hides the others. */
export class FeedsManager {
  #candidates: readonly FeedEntry[]

  constructor(
    readonly entries: readonly FeedEntry[],
    /** One of `matchKinds`. */
    readonly matchMode: number,
  ) {
    this.#candidates = entries
  }

  search(field: string, value: string): void {
    if (!value) {
      this.restore()
      return
    }
    logged('FeedsManager', 'search', () => {
      for (const entry of this.#candidates) entry.setVisible(entry.matches(field, value, this.matchMode))
    })
  }

  /** Each call looks through what the last one has left. Throws, in words for the user, when nothing matches. */
  filterByMapping(field: string, value: string, state: string): void {
    if (!value) {
      this.restore()
      return
    }
    const mapped = this.#candidates.filter(isMapped)
    const others = this.#candidates.filter((entry) => !isMapped(entry))
    const searched = { MAPPED: mapped, NOTMAPPED: others }[state.toUpperCase()] ?? [...others, ...mapped]
    const found = searched.filter((entry) => entry.matches(field, value, this.matchMode))
    show(this.#candidates, false)
    show(found.length ? found : searched, true)
    if (!found.length) throw new Error(text.noMatch)
    this.#candidates = found
  }

  restore(): void {
    this.#candidates = this.entries
    show(this.entries, true)
  }
}
