/*
 * Draws and runs the form in which a filter is written. What is entered lives in a LooseForm,
 * under ids made of a line number and a part, while a ConditionChain knows which lines there are
 * and reaches their entries through two callbacks. A change to a field comes in at #changed, which
 * adjusts the entries that depend on it and then asks the owner to redraw; joins and switches end
 * in the same redraw. Done checks the fields, then the name, then the written conditions, and
 * hands the filter to the owner only when all of these pass.
 */
import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { ConditionChain, type Entries, type Line, longestName } from '../../../rules/ConditionChain.ts'
import { searchFields } from '../../../rules/conditions.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import { writeFilterExpression } from '../../../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter } from '../../../wire/search/objectSearch.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import { text } from '../texts.ts'
import { inWords } from './inWords.ts'
import { valueField } from './valueField.ts'

/**
 * What the owner of the editor supplies. The editor saves, removes and closes nothing by itself:
 * it calls these functions, and reads the object's search and columns to offer fields and
 * operators.
 */
interface Manner {
  search: ObjectSearch
  columns: Columns
  /** The one that is changed. */
  filter?: SavedFilter
  /** It is a quick filter for rows that are here: it asks for no values, and is always kept. */
  isQuick?: boolean
  /** Why a filter can't be called so, in words; empty where it can. */
  refuseName(name: string): string
  redraw(): void
  /** False: it could not be saved, and the user knows. */
  done(filter: SavedFilter, isPermanent: boolean): Promise<void>
  /**
   * Without this function, or without a filter to change, no remove button is drawn.
   */
  remove?(filter: SavedFilter): Promise<void>
  cancel(): void
  until: AbortSignal
}

const mostConditions = 5
/**
 * Built like the ids of idOf, so that #changed can split it too; its part, filterName, matches
 * none of the cases there, and a changed name leads to a redraw alone.
 */
const name: FieldId = 'Detail1.0.filterName'
/**
 * The parts that #written reads for each line. A part missing here could be changed without the
 * editor noticing an unsaved entry.
 */
const parts = ['field', 'operator', 'choice', 'value0', 'value1']
const idOf = (line: number, part: string): FieldId => `Detail1.${line}.${part}`
/** What a quick filter says where something is missing; by the names of the fields, any other is a value. */
const missing: Record<string, string> = { filterName: text.nameEmpty, field: text.noExpression, operator: text.operatorEmpty }

/** Writes a filter: its name and up to five conditions. */
export class FilterEditor {
  readonly #form: LooseForm
  readonly #chain: ConditionChain
  #isPermanent: boolean
  /**
   * Can stay true while #isPermanent is off. The switch is then drawn off and disabled, and
   * #finish saves the filter as no default; turning the permanent switch on again brings the tick
   * back.
   */
  #isDefault: boolean
  /** What the form said before its user has written anything. */
  #begun?: string

  constructor(
    private readonly manner: Manner,
    isKept: boolean,
  ) {
    const { filter, search, until } = manner
    this.#form = new LooseForm(until, (id) => this.#changed(id))
    this.#isPermanent = isKept
    this.#isDefault = isKept && filter?.isDefault === true
    // The form is asked at each call, so the chain works with what is entered at that moment.
    const entries: Entries = {
      value: (line, part) => this.#form.value(idOf(line, part)),
      set: (line, part, value) => this.#form.set(idOf(line, part), value),
    }
    this.#chain = new ConditionChain(search, entries, filter, mostConditions)
  }

  get title(): string {
    return this.manner.isQuick ? text.addFilter : text.customExpression
  }

  /** Something is written here that isn't saved. */
  get hasEntry(): boolean {
    // Before the first drawing there is no snapshot to compare with, and the answer is false. An
    // entry that is changed and then changed back doesn't count, as whole snapshots are compared.
    return this.#begun !== undefined && this.#written !== this.#begun
  }

  get #written(): string {
    // Written as JSON, so that the borders between entries count: "ab" and "c" don't look like "a"
    // and "bc". The joins are included, so adding or taking out a condition is a change as well.
    const entries = this.#chain.lines.map(({ number, join }) => [join, ...parts.map((part) => this.#form.value(idOf(number, part)))])
    return JSON.stringify([this.#form.value(name), this.#isPermanent, this.#isDefault, entries])
  }

  /** The filter editor. */
  getAddFilterOptionPanel(): Content {
    const content = this.#draw()
    // Set once: later drawings keep the first snapshot, or each redraw would make the entries so
    // far look saved.
    this.#begun ??= this.#written // only drawn fields have their values
    return content
  }

  #draw(): Content {
    const { filter, cancel, remove, isQuick } = this.manner
    const nameField = plainField(name, text.filterName, { required: true, length: longestName })
    return html`<div class="sheet-head">
        <h2>${this.title}</h2>
        ${
          filter && remove
            ? html`<button type="button" class="button" title=${text.remove} aria-label=${text.remove} @click=${() => remove(filter)}>${icon(trash)}</button>`
            : null
        }
      </div>
      <div class="fields">${this.#form.draw(nameField, filter?.name)}</div>
      ${isQuick ? null : html`<p class="below">${text.promptHint}</p>`}
      ${this.#chain.lines.map((line, index) => this.#drawLine(line, index))}
      <div class="fields">
        ${
          isQuick ? null : this.#drawSwitch('permanentFilter', text.addToPermanent, this.#isPermanent, (isOn) => (this.#isPermanent = isOn))
        }
        ${this.#drawSwitch('defaultFilter', text.enableByDefault, this.#isDefault && this.#isPermanent, (isOn) => (this.#isDefault = isOn), !this.#isPermanent)}
      </div>
      <div class="sheet-foot apart">
        <button type="button" class="button" title="cancel" @click=${cancel}>${isQuick ? text.previous : text.cancel}</button>
        <button type="button" class="button primary" title="done" @click=${() => void this.#finish()}>${isQuick ? text.finish : text.done}</button><span></span>
      </div>`
  }

  /** The fields of a condition: what is compared, how, and with what. */
  #fieldsOf(line: Line): { field: Descriptor; operator: Descriptor; choice: Descriptor; values: Descriptor[] } {
    const { search, columns } = this.manner
    const id = (part: string): FieldId => idOf(line.number, part)
    const list = (part: string, label: string, options: Options): Descriptor => plainField(id(part), label, { options, required: true })
    const [field, operator] = [this.#chain.fieldOf(line), this.#chain.operatorOf(line)]
    // BETWEEN has two ends, kept as value0 and value1; any other operator uses value0 alone.
    const ends = operator === 'BETWEEN' ? [text.from, text.to] : [text.value]
    return {
      field: list(
        'field',
        text.field,
        searchFields(search).map(({ displayName, logicalName }) => [displayName, logicalName]),
      ),
      operator: list(
        'operator',
        text.operator,
        this.#chain.operatorsFor(line).map((one) => [one, one]),
      ),
      choice: list('choice', text.compareWith, [
        [text.value, 'V'],
        [text.promptChoice, 'P'],
      ]),
      values: ends.map((label, place) => valueField(id(`value${place}`), field, operator, columns, label)),
    }
  }

  #drawLine(line: Line, index: number): Content {
    const { field, operator, choice, values } = this.#fieldsOf(line)
    // Without the choice beside it, a value has the whole line.
    const isWhole = (one: Descriptor): boolean => this.manner.isQuick === true && values.length === 1 && values.includes(one)
    const draw = (one: Descriptor): HTMLElement => this.#form.draw(one, this.#form.value(one.id), isWhole(one) ? '' : 'half')
    // The last line has no next condition to remove. It shows a hint instead, since choosing And
    // or Or there is how another condition is asked for.
    const isLast = index === this.#chain.lines.length - 1
    return html`<div class="fields condition" role="group">
        ${(this.manner.isQuick ? [field, operator] : [field, operator, choice]).map(draw)}
        ${
          this.#chain.isPrompt(line)
            ? html`<div class="field half locked"><input id="asked_${line.number}" readonly value=${text.askedEachTime}><label for="asked_${line.number}">${text.value}</label></div>`
            : values.map(draw)
        }
      </div>
      <div class="join" role="radiogroup" aria-label=${text.join}>
        ${(['And', 'Or'] as const).map(
          (join) => html`<label class="chip"><input type="radio" name="join_${line.number}" .checked=${live(line.join === join)}
            @change=${() => this.#onJoinChange(line, join)}>${join === 'And' ? text.and : text.or}</label>`,
        )}
        ${
          isLast
            ? html`<span>${text.anotherCondition}</span>`
            : html`<button type="button" class="button" title=${text.removeCondition} aria-label=${text.removeCondition}
                @click=${() => this.#onJoinChange(line, '')}>${icon(x)}</button>`
        }
      </div>`
  }

  /**
   * The state is turned before the redraw, because the switch is drawn from it. `live` compares
   * with what the box shows now, not with what was drawn last, as a click has already changed the
   * box.
   */
  #drawSwitch(id: string, label: string, isOn: boolean, turn: (isOn: boolean) => void, isDisabled = false): Content {
    const change = ({ target }: Event): void => {
      turn((target as HTMLInputElement).checked)
      this.manner.redraw()
    }
    return html`<div class="field"><label class="switch"><input id=${id} type="checkbox" ?disabled=${isDisabled} .checked=${live(isOn)} @change=${change}>
      <span class="slider"></span></label><label for=${id}>${label}</label></div>`
  }

  /**
   * An empty join comes from the remove button and takes out the condition after this line. The
   * redraw follows a refusal too: the browser has already moved the radio button, and `live` sets
   * it back to the join that the line still has.
   */
  #onJoinChange(line: Line, join: Line['join']): void {
    const refusal = this.#chain.onJoinChange(line, join)
    if (refusal) void ZynAlert.showAlert(inWords(refusal))
    this.manner.redraw()
  }

  #changed(id: FieldId): void {
    const [, number, part] = id.split('.') as [string, string, string]
    // The chain returns the name to show. With a prompt chosen, "Over" becomes "Over?", and with a
    // value it is "Over" again.
    if (part === 'choice') this.#form.set(name, this.#chain.onValuePromptChange({ number: Number(number) }, this.#form.value(name)))
    // What a value may be depends on the field and on the comparison.
    if (part === 'field' || part === 'operator') this.#setValueWidget(Number(number))
    this.manner.redraw()
  }

  /**
   * Both ends are emptied, even where one is shown, so that the second end of an earlier BETWEEN
   * can't come back later. The form forgets the field first, because the same id may now stand for
   * a field of another kind.
   */
  #setValueWidget(number: number): void {
    for (const place of [0, 1]) {
      const id = idOf(number, `value${place}`)
      this.#form.forget(id)
      this.#form.set(id, '')
    }
  }

  async #finish(): Promise<void> {
    const { isQuick, refuseName, done } = this.manner
    const lines = this.#chain.lines.map((line) => ({ line, ...this.#fieldsOf(line) }))
    // A condition that prompts gets its value when the filter is used, so its value fields aren't
    // checked; being empty they would stop the filter from being saved.
    const fields = lines.flatMap(({ line, field, operator, choice, values }) => [
      field,
      operator,
      choice,
      ...(this.#chain.isPrompt(line) ? [] : values),
    ])
    const fault = this.#form.findFault([plainField(name, text.filterName, { required: true }), ...fields])
    // Only a quick filter explains an empty field in an alert. A fault in `operator` finds its own
    // words in `missing`, while `value0` has none there and gets those for a value. A field that
    // is filled in wrongly just gets the focus, as in the full editor.
    if (fault && isQuick && !this.#form.value(fault.id)) return this.#refuse(fault.id, missing[fault.name] ?? text.valueEmpty)
    if (fault) return this.#form.focus(fault.id)
    const title = this.#form.value(name)
    const refusal = refuseName(title)
    if (refusal) return this.#refuse(name, refusal)

    // The chain returns either the conditions or a refusal with the line that caused it, and the
    // message is put at the first value of that line.
    const written = this.#chain.write()
    if ('refusal' in written) return this.#refuse(idOf(written.line.number, 'value0'), inWords(written.refusal))
    await done(
      { name: title, expression: writeFilterExpression(written), isDefault: this.#isDefault && this.#isPermanent },
      this.#isPermanent,
    )
  }

  /**
   * The focus is set after the alert has been awaited, so that the user ends up in the marked
   * field.
   */
  async #refuse(id: FieldId, message: string): Promise<void> {
    this.#form.mark(id, message)
    await ZynAlert.showAlert(message)
    this.#form.focus(id)
  }
}
