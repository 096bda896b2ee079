import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { lookupRows, type PophelpInfoRequest, renewRows } from './lookupRows.ts'
import { matchingRows } from './matchingRows.ts'

type Suggestions =
  /** `newer`: the rows that take their place once the server has answered; nothing where the rows are still the same. */
  { kind: 'rows'; rows: readonly LookupRow[]; newer: Promise<readonly LookupRow[] | undefined> } | { kind: 'failed'; message: string }

/** What the lookup of a field has for the text that somebody types there. */
export class PophelpSuggestOracle {
  /** All values that the lookup had at the last request. */
  all: readonly LookupRow[] = []
  #last = 0

  /** Nothing when suggestions for another text are wanted meanwhile: a late answer never takes the place of a newer one. */
  async getSuggestions(lookup: PophelpInfoRequest, typed: string): Promise<Suggestions | undefined> {
    const asked = ++this.#last
    const isOutdated = (): boolean => asked !== this.#last
    const answer = await lookupRows(lookup, { suggests: true })
    if (isOutdated()) return undefined
    this.all = answer.kind === 'reply' ? answer.reply : []
    if (answer.kind !== 'reply') return { kind: 'failed', message: 'message' in answer ? answer.message : '' }
    const found = matchingRows(answer.reply, typed)
    const newer = renewRows(lookup, answer.reply, { suggests: true }).then((rows) => {
      if (!rows || isOutdated()) return undefined
      this.all = rows
      return matchingRows(rows, typed)
    })
    // A value that isn't among the kept rows may have been added since.
    const rows = found.length ? found : ((await newer) ?? found)
    return isOutdated() ? undefined : { kind: 'rows', rows, newer }
  }
}
