/*
 * Draws the inputs of the search menu as templates that keep no value of their own: each shows the
 * value it is given and reports a change through a callback. drawValue picks the input by operator
 * first and by kind of field second, and hands over to drawList, drawBox or the date picker.
 * Several values travel as one text, joined by commas.
 */
import { html, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { InputListWidget } from '../../../kit/inputs/InputListWidget.ts'
import { comparedAs, readSeveral } from '../../../rules/conditions.ts'
import type { Operator } from '../../../wire/search/filterExpression.ts'
import type { SearchField } from '../../../wire/search/objectSearch.ts'
import '../../host/controls/dates/QVDatePickerComponent.ts'

interface Select {
  id: string
  label: string
  /** Each with its words. */
  options: readonly (readonly [value: string, words: string])[]
  value: string
  isHalf?: boolean
  choose(value: string): void
}

/**
 * A value that is not among the options gets an empty option of its own; otherwise the browser
 * would show the first one as if it had been chosen.
 */
export const drawSelect = ({ id, label, options, value, isHalf, choose }: Select): TemplateResult =>
  html`<div class="field ${isHalf ? 'half' : ''}">
    <select id=${id} @change=${({ target }: Event) => choose((target as HTMLSelectElement).value)}>
      ${options.some(([one]) => one === value) ? null : html`<option value="" selected></option>`}
      ${options.map(([one, words]) => html`<option value=${one} .selected=${live(one === value)}>${words}</option>`)}
    </select>
    <label for=${id}>${label}</label>${icon(chevronDown)}
  </div>`

interface Box {
  id: string
  label: string
  value: string
  isHalf?: boolean
  isRequired?: boolean
  isNumber?: boolean
  length?: number
  /** Behind the label, such as a button. */
  more?: unknown
  take(value: string): void
  /** Its user has come to the input. */
  begin?(input: HTMLInputElement): void
}

/**
 * The value is compared with what the input really holds, not with what was drawn last, so typed
 * text is put right even when the given value hasn't changed.
 */
export const drawBox = ({ id, label, value, isHalf, isRequired, isNumber, length = 500, more, take, begin }: Box): TemplateResult =>
  html`<div class="field ${isHalf ? 'half' : ''} ${isRequired ? 'required' : ''}">
    <input id=${id} autocomplete="off" inputmode=${isNumber ? 'decimal' : 'text'} maxlength=${length} ?required=${isRequired}
      .value=${live(value)} @input=${({ target }: Event) => take((target as HTMLInputElement).value)}
      @focus=${({ target }: Event) => begin?.(target as HTMLInputElement)}>
    <label for=${id}>${label}</label>${more}
  </div>`

/**
 * Whether it is a number is left out here because drawValue works it out from the field and the
 * operator.
 */
interface Compared extends Omit<Box, 'isNumber' | 'more'> {
  field: SearchField | undefined
  operator: Operator | ''
  pattern: string
  until: AbortSignal
}

/** What a field is compared with: a day, a number or a text. "IN" takes several. */
export function drawValue(compared: Compared): TemplateResult {
  const { field, operator, pattern, until, ...box } = compared
  const { id, label, value, isRequired, take } = box
  const kind = comparedAs(field, operator)
  // This comes before the test for dates, so a date field with IN gets the list and not the
  // picker.
  if (operator === 'IN') return drawList(compared)
  if (kind !== 'date') return drawBox({ ...box, isNumber: kind === 'number' })
  const hear = ({ detail }: CustomEvent<string>): void => take(detail)
  return html`<qv-date-picker id="${id}_date" label=${label} dateFormat=${pattern} ?required=${isRequired}
    .qvValue=${value} @valueChange=${hear}></qv-date-picker>`
}

function drawList({ id, label, value, isRequired, take, field, operator, pattern, until }: Compared): TemplateResult {
  // Pasted values come one after another, before the field is drawn again.
  let values = value.split(',').filter(Boolean)
  const change = (changed: string[]): void => {
    // Kept before it is reported, so that the next pasted value builds on this one: C1 becomes
    // C1,C2 and then C1,C2,C3.
    values = changed
    take(values.join())
  }
  const kind = comparedAs(field, operator)
  const list = InputListWidget({
    id,
    isLocked: false,
    until,
    words: { takeOut: 'Take out', addValue: 'Add', suggestions: 'Suggestions' },
    tokens: values,
    hasCommas: kind === 'number',
    // The set drops a value that is already there and keeps the order of the first entries.
    add: (typed) => change([...new Set([...values, ...readSeveral(kind, typed, pattern)])]),
    remove: (position) => change(values.filter((_, place) => place !== position)),
  })
  return html`<div class="field ${isRequired ? 'required' : ''}"><div class="multiInput">${list}</div><label for=${id}>${label}</label></div>`
}
