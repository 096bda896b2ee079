import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { findLookupRows } from './findLookupRows.ts'
import { lookupRows, type PophelpInfoRequest } from './lookupRows.ts'

export type Suggestions = { kind: 'rows'; rows: readonly LookupRow[] } | { kind: 'failed'; message: string }

/** What the lookup of a field has for the text that somebody types there. */
export class PophelpSuggestOracle {
  /** All values that there were when it was asked last. */
  all: readonly LookupRow[] = []
  #last = 0
  #isRenewed = false

  /** Nothing when it has been asked for another text meanwhile: a late answer never takes the place of a newer one. */
  async getSuggestions(lookup: PophelpInfoRequest, typed: string): Promise<Suggestions | undefined> {
    const asked = ++this.#last
    const isOutdated = (): boolean => asked !== this.#last
    let answer = await lookupRows(lookup, { suggests: true })
    // What isn't among the rows that this device has kept may have been added since. One look is enough: there may be no network.
    if (!isOutdated() && !this.#isRenewed && answer.kind === 'reply' && answer.stored && !findLookupRows(answer.reply, typed).length) {
      this.#isRenewed = true
      answer = await lookupRows(lookup, { suggests: true, fresh: !lookup.descriptor.DATA_MODEL_NAME })
    }
    if (isOutdated()) return undefined
    this.all = answer.kind === 'reply' ? answer.reply : []
    if (answer.kind === 'reply') return { kind: 'rows', rows: findLookupRows(answer.reply, typed) }
    return { kind: 'failed', message: 'message' in answer ? answer.message : '' }
  }
}
