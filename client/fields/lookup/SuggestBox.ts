import { SuggestionList } from '../../../kit/inputs/SuggestionList.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { readWords } from '../../../kit/texts/plainText.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { drawLookupRow } from '../../objects/lookup/drawLookupRow.ts'
import type { PophelpInfoRequest } from '../../objects/lookup/lookupRows.ts'
import { PophelpSuggestOracle } from '../../objects/lookup/PophelpSuggestOracle.ts'
import { text as lookupText } from '../../objects/texts.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { focusAfterChoice } from '../layout/focusToNextWidget.ts'
import { text } from '../texts.ts'
import { lookupOf } from './lookupOf.ts'
import { takeChoice } from './takeChoice.ts'
import { takeTyped } from './takeTyped.ts'

/** The user is told of a wait only when it takes longer than this. */
const patience = 300

const known = new WeakSet<EventTarget>()
/** For the focus of an input, and not before: thousands of fields may be drawn, and few of them are typed into. */
export const suggestValues =
  (entry: FieldEntry) =>
  ({ currentTarget: input }: Event): void => {
    if (known.has(input!)) return
    known.add(input!)
    new SuggestBox(input as HTMLInputElement, entry)
  }

/** Offers the values of a field's lookup that fit what is typed into one of its inputs. */
class SuggestBox {
  readonly #oracle = new PophelpSuggestOracle()
  readonly #list: SuggestionList<LookupRow>
  /** The text for which suggestions are wanted; nothing once the user has chosen, sent them away or left. */
  #wanted?: string

  constructor(
    private readonly input: HTMLInputElement,
    private readonly entry: FieldEntry,
  ) {
    const { until: signal } = entry.context
    this.#list = new SuggestionList(input, {
      label: text.suggestions,
      draw: (row) => drawLookupRow(this.#lookup!, row, readWords(this.#wanted ?? '')),
      choose: (row) => this.#choose(row),
      until: signal,
    })
    input.addEventListener('input', () => this.#type(), { signal })
    input.addEventListener('keydown', (event) => this.#onKey(event), { signal })
    input.addEventListener('blur', (event) => this.#leave(event), { signal })
  }

  get #lookup(): PophelpInfoRequest | undefined {
    return lookupOf(this.entry.field, this.entry.context)
  }

  #type(): void {
    const typed = this.input.value.trim()
    if (typed.length >= (Number(this.entry.field.lookup?.AUTO_MIN_LENGTH) || 1)) void this.#suggest(typed)
    else this.#close()
  }

  async #suggest(typed: string): Promise<void> {
    const lookup = this.#lookup
    if (!lookup) return
    this.#wanted = typed
    const isWanted = (): boolean => this.#wanted === typed
    const wait = setTimeout(() => isWanted() && !this.#list.isOpen && this.#list.show([], lookupText.valuesOnTheirWay), patience)
    const found = await this.#oracle.getSuggestions(lookup, typed)
    clearTimeout(wait)
    if (!found || !isWanted()) return
    if (found.kind === 'failed') {
      if (found.message) this.#list.show([], found.message)
      else this.#list.close()
      return
    }
    this.#show(found.rows)
    const newer = await found.newer
    // A row that the arrow keys have led to stays where it is.
    if (newer && newer !== found.rows && isWanted() && !this.input.hasAttribute('aria-activedescendant')) this.#show(newer)
  }

  #show(rows: readonly LookupRow[]): void {
    this.#list.show(rows, rows.length ? '' : fillIn(lookupText.notAmongThem, this.#wanted ?? ''))
  }

  #choose(row: LookupRow): void {
    this.#wanted = undefined
    takeChoice(this.entry, [row])
    focusAfterChoice(this.input)
  }

  #close(): void {
    this.#wanted = undefined
    this.#list.close()
  }

  /** Down opens the list without a letter, too. */
  #onKey(event: KeyboardEvent): void {
    if (event.key === 'Escape') this.#wanted = undefined
    if (event.key !== 'ArrowDown' || this.#list.isOpen || this.input.readOnly) return
    event.preventDefault()
    void this.#suggest(this.entry.typed)
  }

  #leave({ relatedTarget }: FocusEvent): void {
    this.#close()
    const { isChoosing, found, value } = this.entry
    const isStillThere = this.input === document.activeElement || this.input.closest('.field')?.contains(relatedTarget as Node | null)
    if (!isStillThere && !isChoosing && value !== found) takeTyped(this.entry)
  }
}
