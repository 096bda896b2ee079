/*
 * Lets the user write or change one filter as a chain of conditions joined by And or Or. What he
 * enters is kept in `#values`; the `ConditionChain` works on the same values through two functions
 * and decides which lines, fields and operators there are. Each change goes into the map first,
 * then to the chain where it matters, and then the form is drawn again. `finish` is called from
 * outside: it checks the name and each line, and hands the filter over in an `onDone` event.
 * Nothing is saved here.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { ConditionChain, type Line, longestName, type Part } from '../../../rules/ConditionChain.ts'
import { comparedAs, filterKey, readValue, searchFields } from '../../../rules/conditions.ts'
import { writeFilterExpression } from '../../../wire/search/filterExpression.ts'
import type { SavedFilter } from '../../../wire/search/objectSearch.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellUser } from '../../host/messages.ts'
import { drawBox, drawSelect, drawValue } from './drawValue.ts'
import type { MenuSearch } from './MenuSearch.ts'
import { inWords } from './texts.ts'

/**
 * Serves both as key in `#values` and as id of the box, such as `condition_2_value1`. That is how
 * `refuse` can find the box of a value that is missing.
 */
const keyOf = (line: number, part: Part): string => `condition_${line}_${part}`

/** Writes a filter for the search menu: its name, and any number of conditions. */
@customElement('custom-filter')
export class CustomFilterComponent extends HostElement {
  @input(undefined, { attribute: false }) entry!: MenuSearch
  /** The filter that is changed; nothing for a new one. */
  @input(undefined, { attribute: false }) editFilterJson?: SavedFilter
  @input('dateFormat') dateFormat = ''
  @input(undefined, { attribute: false }) until = new AbortController().signal
  private filterName = ''
  /**
   * Holds the entries of all lines. Lit doesn't watch a map, so whoever changes what is drawn from
   * it must call `requestUpdate`.
   */
  readonly #values = new Map<string, string>()
  #chain!: ConditionChain
  /**
   * Turns true with the first change by the user and isn't set back here. Opening a filter to edit
   * leaves it false.
   */
  hasEntry = false

  protected override willUpdate(changed: PropertyValues<this>): void {
    // Only another `entry` starts the form afresh; a new date format must not throw away the name
    // and the chain. `editFilterJson` therefore has to be set together with `entry`: set later by
    // itself it would not be read into the form.
    if (!changed.has('entry')) return
    const entries = {
      value: (line: number, part: Part): string => this.#values.get(keyOf(line, part)) ?? '',
      set: (line: number, part: Part, value: string): void => void this.#values.set(keyOf(line, part), value),
    }
    this.filterName = this.editFilterJson?.name ?? ''
    this.#chain = new ConditionChain(this.entry.search, entries, this.editFilterJson)
  }

  protected override render(): TemplateResult {
    // No redraw is needed for a name, as nothing else in the form depends on it.
    const take = (name: string): void => {
      this.filterName = name
      this.hasEntry = true
    }
    return html`<div class="fields">${drawBox({ id: 'filterName', label: 'Filter name', value: this.filterName, isRequired: true, length: longestName, take })}</div>
      ${this.#chain.lines.map((line, place, { length }) => this.drawLine(line, place === length - 1))}
      ${
        this.editFilterJson
          ? html`<button type="button" class="button bad" @click=${() => this.emit('onRemove', this.editFilterJson)}>${icon(trash)} Remove this filter</button>`
          : nothing
      }`
  }

  private drawLine(line: Line, isLast: boolean): TemplateResult {
    const [field, operator, isPrompt] = [this.#chain.fieldOf(line), this.#chain.operatorOf(line), this.#chain.isPrompt(line)]
    const { search } = this.entry
    const part = (name: Part) => ({
      id: keyOf(line.number, name),
      value: this.#values.get(keyOf(line.number, name)) ?? '',
      isHalf: true,
      choose: (value: string) => this.change(line, name, value),
      take: (value: string) => this.change(line, name, value),
    })
    // `value1` has a box only for a range; any other comparison makes do with `value0`.
    const ends: readonly (readonly [Part, string])[] =
      operator === 'BETWEEN'
        ? [
            ['value0', 'From'],
            ['value1', 'To'],
          ]
        : [['value0', 'Value']]
    const fields = searchFields(search).map(({ logicalName, displayName }) => [logicalName, displayName] as const)
    const words = this.#chain.operatorsFor(line).map((one) => [one, one] as const)
    // “Compare with” is drawn at half width unless a range or a list is to be typed. With a prompt
    // a single locked box follows, whatever the operator.
    const isWide = (operator === 'BETWEEN' || operator === 'IN') && !isPrompt
    // The words in the locked box are only drawn and don't get into `#values`. The radio buttons
    // are named after their line, so a choice in one line doesn't undo that of another.
    return html`<div class="fields condition" role="group" aria-label="Condition">
        ${drawSelect({ ...part('field'), label: 'Field', options: fields })}
        ${drawSelect({ ...part('operator'), label: 'Operator', options: words })}
        ${drawSelect({
          ...part('choice'),
          isHalf: !isWide,
          label: 'Compare with',
          options: [
            ['V', 'Value'],
            ['P', 'Prompt'],
          ],
        })}
        ${
          isPrompt
            ? html`<div class="field half locked"><input id=${keyOf(line.number, 'value0')} readonly value="Asked each time">
                <label for=${keyOf(line.number, 'value0')}>Value</label></div>`
            : ends.map(([name, label]) => drawValue({ ...part(name), label, field, operator, pattern: this.dateFormat, until: this.until }))
        }
      </div>
      <div class="join" role="radiogroup" aria-label="Join">
        ${(['And', 'Or'] as const).map(
          (join) => html`<label class="chip"><input type="radio" name="join_${line.number}" .checked=${live(line.join === join)}
            @change=${() => this.onSelectAndOR(line, join)}>${join}</label>`,
        )}
        ${
          isLast
            ? html`<span>another condition</span>`
            : html`<button type="button" class="button" aria-label="Remove the next condition" @click=${() => this.onSelectAndOR(line, '')}>${icon(x)}</button>`
        }
      </div>`
  }

  private change({ number }: Line, part: Part, value: string): void {
    this.hasEntry = true
    // Stored before the chain is called, since the chain reads the entries from this map. The name
    // goes through the chain as well, which gives back the one to use from now on.
    this.#values.set(keyOf(number, part), value)
    if (part === 'choice') this.filterName = this.#chain.onValuePromptChange({ number }, this.filterName)
    // What a value may be depends on the field and on the comparison.
    if (part === 'field' || part === 'operator') for (const end of ['value0', 'value1'] as const) this.#values.delete(keyOf(number, end))
    this.requestUpdate()
  }

  private onSelectAndOR(line: Line, join: Line['join']): void {
    this.hasEntry = true
    // An empty join takes away the next condition. The form is drawn again after a refusal too:
    // the click has already moved the radio button, and `live` sets it back to what the line
    // holds.
    const refusal = this.#chain.onJoinChange(line, join)
    if (refusal) void tellUser(inWords(refusal))
    this.requestUpdate()
  }

  /** The user is done; what is missing or can't be read he is told. */
  async finish(): Promise<void> {
    const name = this.filterName.trim()
    if (!name) return this.refuse('filterName', 'Please give the filter a name.')
    // The filter being changed may keep its name. It is recognised as the same object, not by its
    // content, so `editFilterJson` must come from `entry.filters` itself and not be a copy.
    const isTaken = (one: SavedFilter): boolean => one !== this.editFilterJson && filterKey(one.name) === filterKey(name)
    if (this.entry.filters.some(isTaken)) return this.refuse('filterName', 'There is a filter of that name already.')
    // Stops at the first line with a gap, so the user gets one message and one box to go to.
    for (const line of this.#chain.lines) {
      const missing = this.findMissing(line)
      if (missing) return this.refuse(keyOf(line.number, missing), this.whyMissing(keyOf(line.number, missing)))
    }
    // Must come after the loop, because `findMissing` has by then put the values into the form in
    // which conditions are written.
    const written = this.#chain.write()
    if ('refusal' in written) return this.refuse(keyOf(written.line.number, 'value0'), inWords(written.refusal))
    this.emit('onDone', { name, expression: writeFilterExpression(written), isDefault: false } satisfies SavedFilter)
  }

  /** What is empty, or can't be read. Values that can are written from here on as conditions have them: "1,250" becomes "1250". */
  private findMissing(line: Line): Part | undefined {
    const [field, operator] = [this.#chain.fieldOf(line), this.#chain.operatorOf(line)]
    if (!field) return 'field'
    if (!operator) return 'operator'
    // A prompt gets its value when the filter is used, so there is nothing to check yet.
    if (this.#chain.isPrompt(line)) return undefined
    const parts: readonly Part[] = operator === 'BETWEEN' ? ['value0', 'value1'] : ['value0']
    return parts.find((part) => {
      const key = keyOf(line.number, part)
      const typed = this.#values.get(key) ?? ''
      const read = (one: string): string | undefined => readValue(comparedAs(field, operator), one, this.dateFormat)
      // For IN each part between commas must be readable, and the text is kept as typed. “1,250”
      // is therefore two values there, 1 and 250, but one number with other operators. A value
      // that was read is text, so "0" counts as given.
      const value = operator === 'IN' ? typed.split(',').every(read) && typed : read(typed)
      if (value) this.#values.set(key, value)
      return !value
    })
  }

  private whyMissing(key: string): string {
    // `findMissing` reports an empty box and an unreadable one alike; here the two get different
    // messages.
    const typed = this.#values.get(key)?.trim()
    return typed ? `“${typed}” can’t be compared with this field.` : 'Please fill this in.'
  }

  private async refuse(id: string, message: string): Promise<void> {
    // The focus moves after the message, not before it. The second selector finds the input inside
    // an element whose id ends in `_date`; if neither matches, the focus stays where it is.
    await tellUser(message)
    this.querySelector<HTMLElement>(`#${id}, #${id}_date input`)?.focus()
  }
}
