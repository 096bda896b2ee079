import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { checkField } from '../../fields/values/checkField.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor, RowBefore } from '../Editor.ts'
import { text } from '../texts.ts'
import { chooseRow } from './choice/chooseRow.ts'
import { noteBefore, restore } from './store/rowBefore.ts'

type Cell = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement

const cells = 'td :is(input, select, textarea):not([type="checkbox"], :disabled, [readonly])'
const selectAll = (cell: Element | null | undefined): void => {
  if (cell instanceof HTMLElement) cell.focus()
  if (cell instanceof HTMLInputElement) cell.select()
}

/**
 * Up and down lead through a column, Enter confirms the value, Escape gives it up, and the row with it where only that value has chosen it.
 * Nobody leaves a cell by its keys while something is wrong in it.
 */
export function cellKeys(editor: Editor, table: HTMLElement, message: HTMLElement, fields: readonly Descriptor[]): void {
  const { model, rows } = editor
  /** What a cell held when its user came to it, and how its row was then, if nobody had chosen that. */
  let found = ''
  let unchosen: RowBefore | undefined
  /** Rows that nobody has chosen may stay as they are. */
  const counts = (id: FieldId): boolean => {
    const { form, domID } = readFieldKey(id)
    const row = rows.get(form, domID)
    return row !== undefined && isChosen(row)
  }
  const fieldOf = (cell: Cell): Descriptor | undefined => {
    const id = cell.getAttribute('fieldid')
    const field = fields.find(({ name }) => id?.endsWith(`.${name}`))
    return field && { ...field, id: id as Descriptor['id'] }
  }
  const isRight = (cell: Cell): boolean => {
    const field = fieldOf(cell)
    const error = field && counts(field.id) ? checkField(field, model.get(field.id).value, model.cameWith(field.id)) : ''
    message.textContent = error && `*${field && isNumber(field) && model.get(field.id).value ? text.notNumeric : error}`
    return !error
  }
  table.addEventListener('focusin', ({ target }) => {
    const field = (target as Element).matches(cells) ? fieldOf(target as Cell) : undefined
    if (!field) return
    found = model.get(field.id).value
    unchosen = counts(field.id) ? undefined : noteBefore(editor, readFieldKey(field.id).form, false)
    const { error } = model.get(field.id)
    message.textContent = error && `*${error}`
  })
  const giveUp = (cell: Cell): void => {
    const field = fieldOf(cell)
    if (field) model.type(field.id, found)
    if (field && unchosen && counts(field.id)) {
      const { form, domID } = readFieldKey(field.id)
      chooseRow(editor, form, domID, false)
      restore(editor, form, unchosen, domID)
    }
    message.textContent = ''
    selectAll(cell)
  }
  const listen = (event: KeyboardEvent): void => {
    const { key, target } = event
    // The keys of an open list, and those of a drop-down, lead through its values.
    if (!(target instanceof Element) || !target.matches(cells) || target.ariaExpanded === 'true') return
    const cell = target as Cell
    const isColumnKey = ['ArrowUp', 'ArrowDown'].includes(key) && !(cell instanceof HTMLSelectElement)
    if (key === 'Escape') giveUp(cell)
    if (!isColumnKey && !['Tab', 'Enter'].includes(key)) return
    const stays = !isRight(cell)
    if (key !== 'Tab' || stays) event.preventDefault()
    if (key === 'Tab' || stays) return
    const next = isColumnKey ? neighbour(cell, key === 'ArrowDown') : undefined
    cell.blur()
    selectAll(next ?? cell)
  }
  // Before the fields themselves hear of it: in a form the same keys lead elsewhere.
  table.addEventListener('keydown', listen, { capture: true })
}

/** The cell above or below that can be changed. */
function neighbour(cell: Cell, isBelow: boolean): Element | undefined {
  const own = cell.closest('td')!
  let row = own.parentElement as HTMLTableRowElement | null
  while (row) {
    row = (isBelow ? row.nextElementSibling : row.previousElementSibling) as HTMLTableRowElement | null
    const next = row?.cells[own.cellIndex]?.querySelector(cells.replace('td ', ''))
    if (next) return next
  }
  return undefined
}
