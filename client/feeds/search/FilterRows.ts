/*
 * Keeps a row for each saved filter, with fields for the values that its prompts ask for. Ticks
 * are held apart from the rows, by the key of the filter's name, and begin with the filters of the
 * scope that was handed in. `draw` brings the rows in line with the current filters, so `ticked`,
 * `fields` and `answers` have nothing to report before the first drawing. The values themselves
 * stay in the shared LooseForm and are read from it by field id.
 */
import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { boxTitle, filterKey, findField, isMixed, labelOf, promptsOf } from '../../../rules/conditions.ts'
import { type Answer, answersTo, type Scope } from '../../../rules/Scope.ts'
import type { Condition } from '../../../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter } from '../../../wire/search/objectSearch.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Columns } from '../../fields/describeFields.ts'
import type { LooseForm } from '../../fields/layout/LooseForm.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import { text } from '../texts.ts'
import { valueField } from './valueField.ts'

interface Row {
  filter: SavedFilter
  /** The fields of each prompt: one, or two ends. */
  prompts: readonly (readonly Descriptor[])[]
}

/** By these scripts and style sheets find what is asked for. */
function namePrompt(fields: readonly HTMLElement[], { operator }: Condition): void {
  const styles = fields.length > 1 ? ['homePgFiltTxBxFrmPmpt', 'homePgFiltTxBxToPmpt'] : ['homePgFiltTxBxPmpt']
  if (fields.length === 1) fields[0]!.classList.add('filterCondWidthHzPnl')
  // A field without such an input leaves a gap here rather than being dropped, so the second end
  // still gets the second class.
  const inputs = fields.map((field) => field.querySelector('[fieldid]'))
  for (const [place, input] of inputs.entries()) input?.classList.add(styles[place]!)
  // For a range the operator stands at the first end only.
  inputs[0]?.setAttribute('operator', operator)
}

/** The filters that a user keeps: a tick puts one to use, and what it asks for is entered within its name. */
export class FilterRows {
  readonly #rows = new Map<string, Row>()
  /**
   * May hold keys that have no row. The getters go through the rows and so pass these by, but a
   * filter that comes back under such a name is ticked at once.
   */
  readonly #ticked: Set<string>
  /**
   * Only counts up, so a row that is built anew gets ids that no earlier row had, and can't pick
   * up what was entered for the old prompts.
   */
  #last = 0

  constructor(
    private readonly search: ObjectSearch,
    private readonly form: LooseForm,
    private readonly columns: Columns,
    private readonly begin: Scope['filters'],
  ) {
    this.#ticked = new Set(begin.keys())
  }

  get ticked(): readonly SavedFilter[] {
    // In the order in which the keys entered the map, which can differ from the order on the page.
    return [...this.#rows.values()].map(({ filter }) => filter).filter(this.isTicked)
  }

  /**
   * An arrow function, because it is passed on bare to `filter` and would lose `this` as a method.
   */
  isTicked = ({ name }: SavedFilter): boolean => this.#ticked.has(filterKey(name))

  tick({ name }: SavedFilter, isTicked = true): void {
    if (isTicked) this.#ticked.add(filterKey(name))
    else this.#ticked.delete(filterKey(name))
  }

  /** What is entered for a filter is meant to be used. */
  entered(id: FieldId): void {
    const row = [...this.#rows.values()].find(({ prompts }) => prompts.flat().some((field) => field.id === id))
    // Entering a value ticks the filter, but emptying the field doesn't untick it.
    if (row && this.form.value(id)) this.tick(row.filter)
  }

  /** Of the filters in use. */
  get fields(): readonly Descriptor[] {
    return [...this.#rows.values()].filter(({ filter }) => this.isTicked(filter)).flatMap(({ prompts }) => prompts.flat())
  }

  /**
   * One list of values for each prompt: a single value and a range give [['5000'], ['1', '9']].
   * The expression goes along, so that answers can be told from those to another wording of the
   * filter. The row is sure to exist, since `ticked` is taken from the rows.
   */
  get answers(): Scope['filters'] {
    const answer = (fields: readonly Descriptor[]): Answer => fields.map(({ id }) => this.form.value(id))
    return new Map(
      this.ticked.map(({ name, expression }) => [
        filterKey(name),
        { expression, given: this.#rows.get(filterKey(name))!.prompts.map(answer) },
      ]),
    )
  }

  /** `all`: the filters that there are now. */
  draw(all: readonly SavedFilter[], edit: (filter: SavedFilter) => void, redraw: () => void): Content {
    const keys = all.map(({ name }) => filterKey(name))
    // Removing a key while walking through the keys of a Map is allowed, and skips none of the
    // others.
    for (const key of this.#rows.keys()) if (!keys.includes(key)) this.#rows.delete(key)
    for (const filter of all) {
      const row = this.#rows.get(filterKey(filter.name))
      // What has been entered for a filter stays, as long as it asks for the same.
      if (row?.filter.expression === filter.expression) row.filter = filter
      else this.#add(filter)
    }
    return html`${all.map((filter) => this.#drawRow(this.#rows.get(filterKey(filter.name))!, edit, redraw))}`
  }

  #add(filter: SavedFilter): void {
    // Prompt 0 of the third row built has the id Detail2.3.prompt0_0, and the far end of a range
    // there ends in _1.
    const number = ++this.#last
    const toFields = (condition: Condition, index: number): Descriptor[] => {
      const field = findField(this.search, condition)
      const ends = condition.operator === 'BETWEEN' ? [text.from, text.to] : ['']
      return ends.map((end, place) =>
        valueField(`Detail2.${number}.prompt${index}_${place}`, field, condition.operator, this.columns, boxTitle(filter, field, end)),
      )
    }
    this.#rows.set(filterKey(filter.name), { filter, prompts: promptsOf(filter).map(toFields) })
  }

  #drawRow({ filter, prompts }: Row, edit: (filter: SavedFilter) => void, redraw: () => void): Content {
    const { name, isDefault } = filter
    const isTicked = this.isTicked(filter)
    // The tick is looked up at the click and not taken from the drawing, as an entry may have
    // ticked the filter since.
    const turn = (): void => {
      this.tick(filter, !this.isTicked(filter))
      redraw()
    }
    // `checkBxStatus` tells whether the filter is a default, not whether it is ticked now.
    return html`<div class="row saved ${isTicked ? 'selected-feed' : ''}" checkBxStatus=${isDefault ? 'Y' : 'N'}>
      <label><input type="checkbox" title=${name} aria-label=${name} .checked=${live(isTicked)} @change=${turn}>
        <span class="check">${icon(check)}</span></label>
      <span>${this.#addFilterCondition(filter, prompts, turn)}</span>
      <button type="button" class="button" aria-label=${fillIn(text.editFilter, name)} @click=${() => edit(filter)}>${icon(pencil)}</button>
    </div>`
  }

  #addFilterCondition(filter: SavedFilter, prompts: Row['prompts'], turn: () => void): Content {
    // The answers that the scope began with, offered to the form as the values to start from.
    const before = answersTo(this.begin, filter)
    const conditions = promptsOf(filter)
    const drawPrompt = (prompt: number): Content => {
      const fields = prompts[prompt]!.map((field, place) => this.form.draw(field, before[prompt]?.[place], 'filterCondnHzPnl'))
      namePrompt(fields, conditions[prompt]!)
      return html`${fields.map((field) => (fields.length > 1 || isMixed(filter) ? html`<span class="end">${field}</span>` : field))}`
    }
    // A string is a piece of the name, a number the prompt to draw in its place. Only the words
    // turn the tick, so a click into a field doesn't.
    const draw = (part: string | number): Content =>
      typeof part === 'string' ? html`<span class="customFiltCondAlign" @click=${turn}>${part}</span>` : drawPrompt(part)
    return html`${labelOf(filter, prompts.length).map(draw)}`
  }
}
