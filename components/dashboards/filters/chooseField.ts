/*
 * Draws the chosen values as chips in a field that opens a lookup when it is clicked. It keeps no
 * values itself: both the lookup and the removal of a chip pass the complete new list to take, and
 * the caller draws again with it. Unless values are coded, chips show the code first and its words
 * once wordsOf has them.
 */
import { html, type TemplateResult } from 'lit'
import { until as whenKnown } from 'lit/directives/until.js'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { drawChip } from '../../../kit/inputs/drawChip.ts'
import type { DashboardFilter } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import { openPophelp } from '../../host/lookups/openPophelp.ts'
import type { Layout } from '../../host/lookups/readChoices.ts'
import { wantedBy, wordsOf } from './filterRows.ts'

interface Field {
  filter: DashboardFilter
  /** Left out, the filter's own. */
  label?: string
  isSeveral: boolean
  isHalf?: boolean
  values: readonly string[]
  /** People know them by their codes. */
  isCoded?: boolean
  /** The values of all filters, by which the list may be narrowed. */
  others: FilterValues
  take(values: readonly string[]): void
  until: AbortSignal
}

/**
 * Counts across the page, so that two fields of the same filter, such as both ends of a range,
 * don't share an id.
 */
let drawn = 0

/** A field whose values are chosen from a list; each can be taken out again. */
export function chooseField({
  filter,
  label = filter.col_descr,
  isSeveral,
  isHalf,
  values,
  isCoded,
  others,
  take,
  until,
}: Field): TemplateResult {
  const { dataSource, layout } = filter
  const open = ({ target }: Event): void => {
    // A click on a chip bubbles up to the field; without this, taking out a value would also open
    // the lookup.
    if ((target as Element).closest('.chip')) return
    openPophelp({
      dataSource,
      filterName: label,
      multi_opt: isSeveral ? '1' : '0',
      filterValue: [...values],
      filterExprInput: others,
      layout: layout as Layout,
      wanted: wantedBy(filter),
      // Codes are made strings and lose spaces around them, so that they compare equal to values
      // held elsewhere.
      choose: (chosen) => take(chosen.map((code) => String(code).trim())),
      until,
    })
  }
  // Removal goes by value, so equal codes would leave together.
  const chip = (code: string, words = code): TemplateResult =>
    drawChip({ words, takeOut: 'Take out', remove: () => take(values.filter((other) => other !== code)) })
  const id = `chosen_${++drawn}`
  return html`<div class="field ${isHalf ? 'half' : ''}" @click=${open}>
    <div class="multiInput">
      <div class="token-input-list" role="list">
        ${values.map((code) =>
          isCoded
            ? chip(code)
            : whenKnown(
                wordsOf(filter).then((words) => chip(code, words.get(code))),
                chip(code),
              ),
        )}
      </div>
    </div>
    <label for=${id}>${label}</label>
    <button type="button" id=${id} class="button" aria-label="Choose ${label}">${icon(search)}</button>
  </div>`
}
