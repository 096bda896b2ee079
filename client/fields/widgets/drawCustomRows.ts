import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import { repeat } from 'lit/directives/repeat.js'
import plus from 'lucide-static/icons/plus.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { addCustomRow, type CustomColumn, readCustomRows, removeCustomRow, writeCell } from '../../../wire/records/customRows.ts'
import type { Descriptor } from '../Descriptor.ts'
import { text } from '../texts.ts'
import { tidyNumber } from '../values/numberText.ts'

interface Manner {
  /** The row in which the table stands: scripts of the page find the cells by it, and several rows can stand open. */
  place: { form: number; domID: string }
  isLocked: boolean
  /** The value of the whole field after each key. */
  type(value: string): void
  /** The same after a press, which ends an entry: on phones a press moves no focus, so nobody would notice that the cell is left. */
  choose(value: string): void
  /** The user has left a cell that he has changed. */
  left(row: string, column: string, before: string): void
}

/** What the user found in the cell that he is in. */
const found = new WeakMap<EventTarget, string>()

/** The rows of a field that holds a small table, each with its cells side by side. */
export function drawCustomRows({ id, label }: Pick<Descriptor, 'id' | 'label'>, value: string, manner: Manner): TemplateResult {
  const { place, isLocked, type, choose, left } = manner
  const idOf = (row: string, part: string): string => `Detail${place.form}.${place.domID}.${row}.${part}`
  const { columns, rows } = readCustomRows(value)

  const drawCell = (row: string, column: CustomColumn, cell: string): TemplateResult => {
    const onInput = ({ target }: Event): void => type(writeCell(value, row, column.name, (target as HTMLInputElement).value))
    const onBlur = ({ target }: Event): void => {
      const before = found.get(target!)
      // Another window came before this one.
      if (before === undefined || target === document.activeElement) return
      found.delete(target!)
      if (before !== (target as HTMLInputElement).value) left(row, column.name, before)
    }
    return html`<label>${column.label}
      <input id=${idOf(row, column.name)} name=${column.name} autocomplete="off" enterkeyhint="next" maxlength=${(!column.isNumber && column.length) || nothing}
        inputmode=${column.isNumber ? 'decimal' : 'text'} ?readonly=${isLocked || column.isProtected} .value=${live(cell)}
        @focus=${({ target }: Event) => found.has(target!) || found.set(target!, (target as HTMLInputElement).value)}
        @input=${onInput} @blur=${onBlur}>
    </label>`
  }
  const add = ({ currentTarget }: Event): void => {
    choose(addCustomRow(value))
    const last = (currentTarget as Element).previousElementSibling
    last?.querySelector<HTMLElement>('input:not([readonly])')?.focus()
  }
  const drawRow = (row: string, cells: Readonly<Record<string, string>>, index: number): TemplateResult => {
    const remove = ({ currentTarget }: Event): void => {
      const table = (currentTarget as Element).closest('.customRows')
      choose(removeCustomRow(value, row))
      table?.querySelector<HTMLElement>('.add')?.focus()
    }
    return html`
    <div id="${place.domID}_${row}" class="customInputEditor" role="group" aria-label="${label} ${index + 1}">
      ${columns.map((column) => drawCell(row, column, cells[column.name]!))}
      ${
        isLocked
          ? null
          : html`<button type="button" id=${idOf(row, 'remove')} class="button" aria-label="${text.takeOut} ${index + 1}"
            @click=${remove}>${icon(x)}</button>`
      }
    </div>`
  }

  return html`<div fieldid=${id} class="customRows" role="group" tabindex="-1" aria-label=${label}>
    ${repeat(
      rows,
      ([row]) => row,
      ([row, cells], index) => drawRow(row, cells, index),
    )}
    ${isLocked || !columns.length ? null : html`<button type="button" class="button add" @click=${add}>${icon(plus)}${text.Add}</button>`}
    <input type="hidden" id=${id} .value=${value}>
  </div>`
}

/** The numbers in the cells as records have them. No column says how many decimals it has. */
export function tidyCustomRows(value: string): string {
  const { columns, rows } = readCustomRows(value)
  const numbers = [...rows].flatMap(([row, cells]) =>
    columns.flatMap(({ name, isNumber }) => (isNumber ? [{ row, name, cell: cells[name]! }] : [])),
  )
  return numbers.reduce((all, { row, name, cell }) => {
    const tidied = tidyNumber(cell, Infinity)
    return tidied === cell ? all : writeCell(all, row, name, tidied)
  }, value)
}
