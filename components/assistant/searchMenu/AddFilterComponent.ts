/*
 * Draws the filters of one `MenuSearch` in two lists, each row with a tick and boxes for what the
 * filter asks. Ticks and answers go straight into `entry`, which the surrounding panel shares and
 * later writes its search from. Lit doesn't notice changes inside that object, so each handler
 * asks for the redraw itself. Writing a filter happens elsewhere: an `edit` event asks for it,
 * with the filter to change or with none for a new one.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { boxTitle, findField, isMixed, labelOf, promptsOf } from '../../../rules/conditions.ts'
import type { SavedFilter } from '../../../wire/search/objectSearch.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { drawValue } from './drawValue.ts'
import type { MenuSearch } from './MenuSearch.ts'

/** The filters of an object, and below them those that the user has written: a tick puts one to use. */
@customElement('add-filter')
export class AddFilterComponent extends HostElement {
  @input(undefined, { attribute: false }) entry!: MenuSearch
  @input('dateFormat') dateFormat = ''
  @input(undefined, { attribute: false }) until = new AbortController().signal

  protected override render(): TemplateResult {
    const { search, own } = this.entry
    const add = html`<button type="button" class="button" @click=${() => this.emit('edit')}>${icon(plus)} Add filter</button>`
    // The user's own filters hang on the fields: where an object has none, the heading, the list
    // and the “Add filter” button are all left out.
    return html`${search.filters.length ? html`<h2 class="list-head">Filters</h2>${this.drawList(search.filters, false)}` : nothing}
      ${search.fields.length ? html`<h2 class="list-head">Your own filters</h2>${this.drawList(own, true, add)}` : nothing}`
  }

  private drawList(filters: readonly SavedFilter[], isOwn: boolean, more?: TemplateResult): TemplateResult {
    // The prefix keeps the ids of both lists apart: the first rows are `filter_0` and `own_0`.
    return html`<div class="list">${filters.map((filter, index) => this.drawRow(filter, `${isOwn ? 'own' : 'filter'}_${index}`, isOwn))}${more}</div>`
  }

  private drawRow(filter: SavedFilter, id: string, isOwn: boolean): TemplateResult {
    const { entry } = this
    const isInUse = entry.isInUse(filter)
    const tick = ({ target }: Event): void => {
      entry.use(filter, (target as HTMLInputElement).checked)
      this.requestUpdate()
    }
    // `live` compares with the box as it stands, which a click has changed already, and not with
    // what was drawn last. The class `selected-feed` is more than looks: the panel searches ticked
    // rows by it for invalid boxes before it sends a search.
    return html`<div class="row saved ${isInUse ? 'selected-feed' : ''}">
      <label><input type="checkbox" class="SearchScope_ChkBox" aria-label=${filter.name} .checked=${live(isInUse)} @change=${tick}>
        <span class="check">${icon(check)}</span></label>
      <span>${labelOf(filter, promptsOf(filter).length).map((part) => (typeof part === 'string' ? html`<span>${part}</span>` : this.drawPrompt(filter, part, id)))}</span>
      ${
        isOwn
          ? html`<button type="button" class="button" aria-label="Edit: ${filter.name}" @click=${() => this.emit('edit', filter)}>${icon(pencil)}</button>`
          : nothing
      }
    </div>`
  }

  /** What the filter asks for: one value, or the two ends of a range. */
  private drawPrompt(filter: SavedFilter, prompt: number, id: string): TemplateResult {
    const { entry, dateFormat: pattern, until } = this
    // `prompt` is a place in the list of `promptsOf`; `labelOf` was given the length of that same
    // list.
    const condition = promptsOf(filter)[prompt]!
    const field = findField(entry.search, condition)
    // A range has two answers, place 0 for its start and place 1 for its end. The box `own_2_0_1`
    // is thus the end of the first prompt in the third of the user's own filters.
    const ends = condition.operator === 'BETWEEN' ? ['From', 'To'] : ['']
    const boxes = ends.map((end, place) =>
      drawValue({
        id: `${id}_${prompt}_${place}`,
        label: boxTitle(filter, field, end),
        operator: condition.operator,
        field,
        pattern,
        until,
        value: entry.answer(filter, prompt, place),
        take: (value) => {
          entry.enterAnswer(filter, prompt, place, value)
          this.requestUpdate()
        },
      }),
    )
    return html`${boxes.map((box) => (boxes.length > 1 || isMixed(filter) ? html`<span class="end">${box}</span>` : box))}`
  }
}
