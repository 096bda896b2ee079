/*
 * Leads the user through making a quick filter and hands the result to the panel. The first step
 * asks for the type; then either a form takes name, column and presentation, or a `FilterEditor`
 * takes conditions. Both ways end in `#add`, with a column and no expression or with an expression
 * and no column. The current step decides what `draw` shows and what counts as unsaved, so a
 * change of step goes through `#go`, which also has the owner redraw.
 */
import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import type { Options } from '../../../wire/details/formMetadata.ts'
import { type FilterExpression, fieldOf, readFilterExpression, writeFilterExpression } from '../../../wire/search/filterExpression.ts'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { kindOf } from '../../fields/kinds.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import { FilterEditor } from '../search/FilterEditor.ts'
import { text } from '../texts.ts'
import { comparedAs, valuesOf, writtenIn } from './columns.ts'
import { valueHolds } from './filterHolds.ts'
import { allConditions, type ZynQuickFilterPanel } from './ZynQuickFilterPanel.ts'

interface Manner {
  redraw(): void
  /** Back to the filters. */
  done(): void
  until: AbortSignal
}

/**
 * The third step is the editor itself, so what is written there lives as long as the step does.
 * Going back to 'type' lets go of it.
 */
type Step = 'type' | 'column' | FilterEditor

const name: FieldId = 'Detail1.0.filterName'
const column: FieldId = 'Detail1.0.column'
const longestName = 20

/** A new quick filter: first whether it is made of a column or of conditions, then what that takes. */
export class AddFilter {
  readonly title = text.addFilter
  readonly #form: LooseForm
  #type: QuickFilter['type'] = 'C'
  #step: Step = 'type'
  /**
   * Empty until the user picks a presentation: there is no default, and `#onColumnNext` refuses to
   * go on without one.
   */
  #gui: '' | 'C' | 'R' = ''
  #isDefault = false

  constructor(
    private readonly panel: ZynQuickFilterPanel,
    private readonly manner: Manner,
  ) {
    this.#form = new LooseForm(manner.until, () => {})
  }

  /** Something is written here that isn't saved. */
  get hasEntry(): boolean {
    if (this.#step instanceof FilterEditor) return this.#step.hasEntry
    // The presentation and the default switch alone don't count as an entry. Nor does anything on
    // the first step, even if a name was written before going back to it.
    return this.#step === 'column' && Boolean(this.#form.value(name) || this.#form.value(column))
  }

  draw(): Content {
    if (this.#step instanceof FilterEditor) return this.#step.getAddFilterOptionPanel()
    return this.#step === 'type' ? this.#drawTypes() : this.#drawColumnStep()
  }

  #go(step: Step): void {
    this.#step = step
    this.manner.redraw()
  }

  #drawTypes(): Content {
    // The type is read when the button is pressed, not when it is drawn. Each press for conditions
    // makes a new editor, so those of an earlier visit don't come back.
    const next = (): void => this.#go(this.#type === 'C' ? 'column' : this.#writeExpression())
    return html`${this.#drawHead()}
      <div class="fields">${this.#drawChoice(
        text.filterBy,
        [
          ['C', text.byColumn],
          ['E', text.byExpression],
        ],
        this.#type,
        (type) => (this.#type = type),
      )}</div>
      ${drawFoot([text.cancel, this.manner.done], [text.next, next])}`
  }

  #drawColumnStep(): Content {
    const [nameField, columnField] = this.#fields
    const turn = ({ target }: Event): void => {
      this.#isDefault = (target as HTMLInputElement).checked
    }
    return html`${this.#drawHead()}
      <div class="fields">
        ${this.#form.draw(nameField!)}${this.#form.draw(columnField!)}
        ${this.#drawChoice(
          text.presentation,
          [
            ['C', text.checkBoxes],
            ['R', text.radioButtons],
          ],
          this.#gui,
          (gui) => (this.#gui = gui),
        )}
        <div class="field"><label class="switch"><input id="defaultFilter" type="checkbox" .checked=${live(this.#isDefault)} @change=${turn}>
          <span class="slider"></span></label><label for="defaultFilter">${text.enableByDefault}</label></div>
      </div>
      ${session.page.callerInterface === 'BROWSER' ? null : html`<p class="below">${text.valuesInBrowser}</p>`}
      ${drawFoot([text.previous, () => this.#go('type')], [text.finish, () => void this.#onColumnNext()])}`
  }

  #drawHead = (): Content => html`<div class="sheet-head"><h2>${this.title}</h2></div>`

  /**
   * The title doubles as the `name` of the radio buttons and so makes them one group. `live`
   * compares with the state in the page rather than with the last drawing, because a tap changes
   * `checked` without lit knowing.
   */
  #drawChoice<Of extends string>(title: string, options: readonly [Of, string][], chosen: string, choose: (one: Of) => void): Content {
    return html`<fieldset class="field smart"><legend>${title}</legend><div class="choices">${options.map(
      ([value, words]) =>
        html`<label class="chip"><input type="radio" name=${title} .checked=${live(chosen === value)} @change=${() => {
          choose(value)
          this.manner.redraw()
        }}>${words}</label>`,
    )}</div></fieldset>`
  }

  /**
   * Built anew for each drawing, but always under the same two ids, by which the form is asked for
   * the values. An option is a pair of label and column name, in that order.
   */
  get #fields(): Descriptor[] {
    const columns = this.#columns.map(({ label, name }) => [label, name] as const)
    return [
      plainField(name, text.filterName, { length: longestName, required: true }),
      plainField(column, text.column, { options: columns, required: true }),
    ]
  }

  /**
   * Checks run from top to bottom of the form and stop at the first fault, so the user hears of
   * one at a time. The panel is asked last, as it may still refuse a name or column that looks
   * fine here.
   */
  async #onColumnNext(): Promise<void> {
    const [title, wanted] = [this.#form.value(name), this.#form.value(column)]
    const gui = this.#gui
    const refusal = title ? this.#refuseName(title) : text.nameEmpty
    if (refusal) return this.#refuse(name, refusal)
    if (!wanted) return this.#refuse(column, text.columnEmpty)
    if (!gui) return ZynAlert.showAlert(text.optionEmpty)
    const added = await this.#add({ name: title, type: 'C', gui, isDefault: this.#isDefault, expression: '', column: wanted })
    if (added) await this.#refuse(added === text.columnTaken ? column : name, added)
  }

  /**
   * The focus waits until the alert is closed; set earlier, it would go to a field behind the
   * alert.
   */
  async #refuse(id: FieldId, message: string): Promise<void> {
    this.#form.mark(id, message)
    await ZynAlert.showAlert(message)
    this.#form.focus(id)
  }

  /** The group of all conditions is called so; "All" and ":" mean something else to the server where a filter is removed. */
  #refuseName = (wanted: string): string => {
    // Both the shown words and the fixed key of the conditions group are taken, whatever the
    // language. Capitals make no difference: with a filter "Open" there, "OPEN" is refused. An
    // empty name is not caught here; `#onColumnNext` asks for that first.
    const taken = [text.filterCondition, 'Filter condition', allConditions, ...this.panel.filters.map(({ name }) => name)]
    if (wanted.includes(':')) return text.noColon
    return taken.some((one) => one.toLowerCase() === wanted.toLowerCase()) ? text.filterExists : ''
  }

  /**
   * Gives the editor the labelled columns, each under a physical name such as `row.city`, and
   * takes its expression back in `done`. The same name check as for column filters goes along as
   * `refuseName`.
   */
  #writeExpression(): FilterEditor {
    const columns = new Map(this.#columns.map((column) => [column.name, { ...column, options: this.#optionsOf(column) }]))
    const fields = [...columns.values()].map((column) => ({
      displayName: column.label,
      logicalName: column.name,
      physicalName: `row.${column.name}`,
      type: comparedAs(column),
    }))
    const { redraw, until } = this.manner
    const search = { operators: 'full', period: '', yearStart: '', yearEnd: '', fields, args: [], filters: [] } as const
    const manner = { search, columns, redraw, until, isQuick: true, refuseName: this.#refuseName, cancel: () => this.#go('type') }
    const done = async ({ name, expression, isDefault }: { name: string; expression: string; isDefault: boolean }): Promise<void> => {
      // The prefix has to go before the check for reversed ranges, which looks columns up in the
      // panel by their bare names. What is saved is written from these stripped groups, not from
      // the editor's own text.
      const groups = withoutTables(readFilterExpression(expression)!)
      const refusal = this.#hasReversedRange(groups)
        ? text.rangeReversed
        : await this.#add({ name, type: 'E', gui: 'C', isDefault, expression: writeFilterExpression(groups), column: '' })
      // An empty refusal needs no alert: either the filter was added or the user has already been
      // told.
      if (refusal) await ZynAlert.showAlert(refusal)
    }
    return new FilterEditor({ ...manner, done }, true)
  }

  /**
   * Columns without a label are left out, as the user would have nothing to choose them by.
   */
  get #columns(): Descriptor[] {
    return [...this.panel.columns.values()].filter(({ label }) => label)
  }

  /**
   * Nobody knows how the server keeps a "Yes": it is chosen among the answers that rows have. So are tags, whose options only say how they
   * look.
   */
  #optionsOf(column: Descriptor): Options | undefined {
    // A column keeps its own options unless its kind has `valuesIn`, or it has no options, is
    // compared as text and its kind has `words`. In those cases the values found in the rows are
    // offered, which is an empty list while there are no rows.
    const { words, valuesIn } = kindOf(column)
    if (!valuesIn && (column.options || comparedAs(column) !== 'text' || !words)) return column.options
    return valuesOf(writtenIn(this.panel.rows?.all ?? [], column.name), column, [])
  }

  /** One that doesn't hold its own beginning. */
  #hasReversedRange = (groups: FilterExpression): boolean =>
    groups.flat().some((condition) => {
      // A range from 9 to 3 doesn't hold 9 and is reversed; one from 3 to 9 holds 3 and passes.
      // Conditions on a column that the panel doesn't know are let through.
      const column = this.panel.columns.get(condition.column)
      return column && condition.operator === 'BETWEEN' && !valueHolds(column, condition)(condition.values[0]!)
    })

  /** Why the server doesn't take it, in words; empty where it has, or where the user knows. */
  async #add(filter: Omit<QuickFilter, 'form' | 'title' | 'values'>): Promise<string> {
    // Leaves this screen just when the panel says 'added'. After any other answer it stays open
    // with what was written, so the user can change it and try again.
    const kind = await this.panel.addFilter({ ...filter, form: this.panel.form, title: filter.name, values: [] })
    if (kind === 'added') this.manner.done()
    if (kind === 'name taken') return text.filterExists
    return kind === 'column taken' ? text.columnTaken : ''
  }
}

/**
 * Makes copies and leaves the groups that were read as they are.
 */
const withoutTables = (groups: FilterExpression): FilterExpression =>
  groups.map((group) => group.map((condition) => ({ ...condition, column: fieldOf(condition) })))

type Press = readonly [title: string, run: () => void]

const drawFoot = ([back, goBack]: Press, [on, goOn]: Press): Content =>
  html`<div class="sheet-foot apart">
    <button type="button" class="button" @click=${goBack}>${back}</button>
    <button type="button" class="button primary" @click=${goOn}>${on}</button><span></span>
  </div>`
