/*
 * Builds the view of one row that is open for entry among the other rows of its form: a head with
 * title, notes and the two ending buttons, and the form's fields below it. The fields are drawn
 * once, while followRow draws the head now and again as values of the row change. Both buttons
 * only send an event with form and row through pressButton; the section doesn't take itself away.
 * `until` goes to the fields and to the watching, so one signal ends both.
 */
import { html, render } from 'lit'
import { guard } from 'lit/directives/guard.js'
import check from 'lucide-static/icons/check.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { drawFreeForm } from '../../fields/layout/drawFreeForm.ts'
import { focusToNextWidget } from '../../fields/layout/focusToNextWidget.ts'
import type { Editor, EntryRow } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { drawRowOptions } from '../place/drawOptions.ts'
import { text } from '../texts.ts'
import { chooseWhenFilled } from './choice/chooseRow.ts'
import { isChoice } from './choice/offerRows.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { followRow } from './drawRow.ts'
import { entryContext, isCalculated } from './entryContext.ts'
import { chooseColumns, rowNotes } from './rowColumns.ts'

/** The fields of a row in its place among the others, and above them how it ends: there the keyboard never hides it. */
export function drawInPlace(editor: Editor, formNo: number, { domID, before }: EntryRow, until: AbortSignal): HTMLElement {
  const { details, layouts } = editor
  const layout = layouts?.layouts.get(String(formNo))
  if (!layout) throw new Error(`Form ${formNo} has no layout.`)
  const element = Object.assign(document.createElement('section'), { className: 'inPlace' })
  element.dataset.row = domID
  const head = Object.assign(document.createElement('div'), { className: 'inPlaceHead' })
  const described = describeFields(layout, details, formNo, domID)
  const isOffer = isChoice(editor, formNo)
  // What is known of an item that is offered stands beside its name, and leaves the room to what is to be filled in.
  const isNote = ({ fixed }: Descriptor): boolean => isOffer && fixed && !described.some(isCalculated)
  // Such a field is hidden, not left out, so drawFreeForm still gets it. As soon as one field of
  // the form is calculated, isNote is false for all of them: each fixed field then keeps its place
  // below and the head has no notes.
  const fields = described.map((field) => (isNote(field) ? { ...field, hidden: true } : field))
  const { amount, others } = chooseColumns(editor, formNo)
  const notes = [...others, ...(amount ? [amount] : [])].filter(isNote)
  element.append(
    head,
    drawFreeForm({ layout, fields, context: entryContext(editor, formNo, domID, until), isWhole: described.some(isCalculated) }),
  )
  const end = (event: 'cancel' | 'done'): void => pressButton(editor, { event, form: formNo, row: domID })
  // The head was appended empty; this call fills it at once.
  followRow(editor, formNo, domID, until, (row) => {
    const title = before?.isNew ? document.createTextNode(text.newRow) : deselecteDispMetadata(editor, formNo, row)
    const words = title.textContent!
    element.ariaLabel = words
    // The options depend on the title alone, so guard builds them again only when its words
    // change, not with each new value in the row.
    render(
      html`<span><strong>${title}</strong><small>${rowNotes(editor, formNo, domID, notes)}</small></span>
        ${guard([words], () => (before?.isNew ? null : drawRowOptions(editor, formNo, domID, words)))}
        <button id="zynDataTbl-cancel" class="button" aria-label=${`${text.Cancel}: ${words}`} @click=${() => end('cancel')}>${icon(x)}</button>
        <button id="zynDataTbl-save" class="button" aria-label=${`${text.Done}: ${words}`} @click=${() => end('done')}>${icon(check)}</button>`,
      head,
    )
  })
  const entries = fields.filter(({ hidden, fixed }) => !hidden && !fixed)
  if (isOffer) chooseWhenFilled(editor, formNo, domID, entries, until)
  // The caller puts the section into the page only after this function has returned, and focus and
  // scrolling need it there. The row may be given up before the timer runs, hence the look at the
  // signal.
  setTimeout(() => {
    if (until.aborted) return
    focusToNextWidget(element)
    element.scrollIntoView({ block: 'nearest' })
  })
  return element
}
