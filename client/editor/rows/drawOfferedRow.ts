/*
 * Draws a row that can be ticked, with its entry fields beside or below the words. The inputs are
 * made once, before followRow starts; each later drawing renders the label anew and puts the same
 * input elements back, so typing isn't lost when a value changes. A tick goes to chooseRow and
 * then to DefaultItemChange, and whether the row looks chosen is read from the editor's rows at
 * each drawing.
 */
import { html, render } from 'lit'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { drawField } from '../../fields/drawField.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import type { Editor } from '../Editor.ts'
import { DefaultItemChange } from '../order/DefaultItemChange.ts'
import { fieldContext } from '../place/fieldContext.ts'
import { chooseRow, chooseWhenFilled } from './chooseRow.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { followRow } from './drawRow.ts'
import { rowNotes } from './rowColumns.ts'

interface OfferedFields {
  /** What is to be filled in. */
  entries: readonly Descriptor[]
  /**
   * Shown as small text within the label, so a click on them ticks the row as well.
   */
  notes: readonly Descriptor[]
}

/** A row that can be chosen: its words tick it, and what is to be filled in stands there at once. */
export function drawOfferedRow(
  editor: Editor,
  formNo: number,
  domID: string,
  { entries, notes }: OfferedFields,
  until: AbortSignal,
): HTMLElement {
  const { details, rows } = editor
  const element = Object.assign(document.createElement('div'), { className: 'row offered', role: 'group' })
  element.dataset.row = domID
  const inputs = drawEntries(editor, formNo, domID, entries, until)
  // The new state comes from the box itself, as `isWanted` is only that of the last drawing.
  const tick = ({ target }: Event): void => {
    chooseRow(editor, formNo, domID, (target as HTMLInputElement).checked)
    DefaultItemChange(editor, formNo, domID)
  }
  followRow(editor, formNo, domID, until, (row) => {
    const known = rows.get(formNo, domID)
    // A row that the editor's rows don't hold counts as not chosen.
    const isWanted = known !== undefined && isChosen(known)
    const title = deselecteDispMetadata(details, formNo, row)
    element.ariaLabel = title.textContent
    element.classList.toggle('selected-feed', isWanted)
    // A click changes the box without lit knowing. If false was drawn last, the user ticks and
    // false is drawn again, lit alone would see no change and leave the tick; `live` compares with
    // the box itself.
    render(
      html`<label><input type="checkbox" .checked=${live(isWanted)} @change=${tick}><span class="check">${icon(check)}</span>
        <span class="mainfeedStyle">${title}<small>${rowNotes(editor, formNo, domID, notes)}</small></span></label>${inputs}`,
      element,
    )
  })
  chooseWhenFilled(editor, formNo, domID, entries, until)
  return element
}

/** A single number has its place beside the words; more than that stands below them. */
function drawEntries(editor: Editor, formNo: number, domID: string, entries: readonly Descriptor[], until: AbortSignal): HTMLElement[] {
  const context = fieldContext(editor, formNo, domID, until)
  const inputs = entries.map((field) => drawField({ ...field, id: `Detail${formNo}.${domID}.${field.name}` }, context))
  // One number is returned bare, and no entries give an empty list, for which `every` is true. One
  // text, or two numbers, get the `fields` block.
  if (inputs.length < 2 && entries.every(isNumber)) return inputs
  const fields = Object.assign(document.createElement('div'), { className: 'fields' })
  fields.append(...inputs)
  return [fields]
}
