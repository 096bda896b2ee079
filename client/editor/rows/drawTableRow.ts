/*
 * Draws the rows of a form as table rows, with the heads above them and a menu for the right mouse
 * button. tableColumns picks the columns, and the same list has to go to tableHead and
 * drawTableRow, or names and cells no longer match. Inputs are put into their cells once;
 * followRow then rewrites just the plain texts, the box, the styles and the delete button when a
 * value changes. Choosing and deleting exclude each other: an offered row has a box in front,
 * another may have a delete button at its end.
 */
import { html, render } from 'lit'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { isChosen } from '../../../wire/records/detailXml.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { drawField } from '../../fields/drawField.ts'
import { drawHidden } from '../../fields/layout/drawFreeForm.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { rowOptions } from '../place/editorOptions.ts'
import { mayDelete } from '../place/mayEnter.ts'
import { text } from '../texts.ts'
import { chooseWhenFilled } from './choice/chooseRow.ts'
import { chosenStyles, drawBox } from './choice/drawBox.ts'
import { isChoice } from './choice/offerRows.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { followRow } from './drawRow.ts'
import { entryContext, isCalculated } from './entryContext.ts'
import { shownValue } from './rowColumns.ts'

/** What a table shows of a form's rows: all that has a name there, but not the key by which they belong to another row. */
export function tableColumns({ layouts, details, subFormRows }: Editor, formNo: number): Descriptor[] {
  const layout = layouts?.layouts.get(String(formNo))
  const key = subFormRows.parentKeyCol(formNo)
  // The empty id stands for no row in particular, as only names and labels matter here. A form
  // without a layout has no columns.
  return layout ? describeFields(layout, details, formNo, '').filter(({ name, label, hidden }) => label && !hidden && name !== key) : []
}

/** The names above the cells of `drawTableRow`. */
export function tableHead(editor: Editor, formNo: number, columns: readonly Descriptor[]): HTMLElement[] {
  const name = (textContent = '', className = ''): HTMLElement =>
    Object.assign(document.createElement('th'), { textContent, className, scope: 'col' })
  const isOffer = isChoice(editor, formNo)
  const names = columns.map((field) => name(field.label, isNumber(field) ? 'amount' : ''))
  // The blank names stand over the box and the delete button, under the same conditions as their
  // cells in drawTableRow. Four columns make five heads in both cases: blank first for an offer,
  // blank last where rows may be deleted.
  return [...(isOffer ? [name()] : []), ...names, ...(mayDelete(editor, formNo) && !isOffer ? [name()] : [])]
}

/** A row of a table: what can be changed is an input in its cell. */
export function drawTableRow(
  editor: Editor,
  formNo: number,
  domID: string,
  columns: readonly Descriptor[],
  until: AbortSignal,
): HTMLElement {
  const { rows } = editor
  const row = document.createElement('tr')
  row.dataset.row = domID
  const isOffer = isChoice(editor, formNo)
  // Cells are appended in the order of these calls, so the box has to come before the columns and
  // the delete button after them.
  const box = isOffer ? row.insertCell() : undefined
  const context = entryContext(editor, formNo, domID, until)
  const texts: [HTMLElement, Descriptor][] = []
  // One calculated column is enough to have the fixed ones drawn as fields too, not as text.
  const isText = ({ fixed }: Descriptor): boolean => fixed && !columns.some(isCalculated)
  for (const field of columns) {
    const cell = row.insertCell()
    cell.classList.toggle('amount', isNumber(field))
    if (isText(field)) texts.push([cell, field])
    else cell.append(drawField({ ...field, id: `Detail${formNo}.${domID}.${field.name}` }, context))
  }
  const layout = editor.layouts?.layouts.get(String(formNo))
  // What the page reckons with needn't have a column.
  if (layout && columns.some(isCalculated)) {
    const shown = columns.map(({ name }) => name)
    const others = describeFields(layout, editor.details, formNo, domID).filter(({ name }) => !shown.includes(name))
    // They go into the cell of the last column, since the one for deleting is inserted only
    // afterwards. There is such a cell, because at least one column is calculated.
    row.lastElementChild!.append(drawHidden(others, context))
  }
  const end = mayDelete(editor, formNo) && !isOffer ? row.insertCell() : undefined
  followRow(editor, formNo, domID, until, (values) => {
    const title = deselecteDispMetadata(editor, formNo, values).textContent ?? ''
    row.ariaLabel = title
    // Only plain cells are written anew; a cell with a field is left alone, so the cursor stays in
    // it.
    for (const [cell, field] of texts) cell.textContent = shownValue(editor, formNo, domID, field)
    const known = rows.get(formNo, domID)
    const isWanted = known !== undefined && isChosen(known)
    // In a form that offers nothing the styles stay off, even if the row is marked as chosen.
    for (const style of chosenStyles) row.classList.toggle(style, isOffer && isWanted)
    if (box) render(html`<label>${drawBox(editor, formNo, domID, isWanted, title)}</label>`, box)
    const remove = (): void => pressButton(editor, { event: 'delete', form: formNo, row: domID })
    if (end) render(html`<button class="button" aria-label=${`${text.Delete}: ${title}`} @click=${remove}>${icon(trash)}</button>`, end)
  })
  const entries = columns.filter(({ fixed }) => !fixed)
  // Fixed columns can't be filled in, so they have no say in the choice.
  if (isOffer) chooseWhenFilled(editor, formNo, domID, entries, until)
  row.addEventListener('contextmenu', (event) => openMenu(editor, formNo, domID, event))
  return row
}

/** What can be done with a row, where the mouse is. Over an input the browser has its own menu. */
function openMenu(editor: Editor, formNo: number, domID: string, event: MouseEvent): void {
  const options = rowOptions(editor, formNo, domID)
  // Returning before preventDefault leaves the browser's menu in place, also for a row without
  // options.
  if (!options.length || (event.target as Element).matches('input, textarea')) return
  event.preventDefault()
  // The popup is placed by an element's rectangle; this stands in for one, with no width or
  // height, at the mouse. A click at 200, 120 gives a point there.
  const at = { getBoundingClientRect: () => new DOMRect(event.clientX, event.clientY) }
  const items = options.map(({ title, icon, isGrave, run }) => ({ text: title, icon: icon(), style: isGrave ? 'bad' : '', run }))
  // Bound to the editor's signal and not to the row's, so drawing the row again doesn't close the
  // menu.
  new PopupOptions(objects.option, items).show(editor.left, at)
}
