import { taxForm } from '../../../wire/records/taxes.ts'
import { comingOptions } from '../../objects/details/listOptions.ts'
import type { Editor, RowBefore, Shown } from '../Editor.ts'
import { isChoice } from '../rows/choice/offerRows.ts'
import { drawRowList } from '../rows/drawRowList.ts'
import { isFilledIn, openInPlace } from '../rows/inPlace.ts'
import { noteBefore } from '../rows/store/rowBefore.ts'
import { drawTaxes } from '../taxes/drawTaxes.ts'
import { drawFreeformPage } from './drawFreeformPage.ts'
import { swipeToNeighbours } from './neighbours.ts'
import { showPlace } from './showPlace.ts'

/** Shows the fields of a row, or of the form's first row where none is named. */
export function showFreeFormPage(editor: Editor, formNo: number, domID?: string, isNew = false): void {
  const { details, openRow, taxed, rows, place } = editor
  // Without a row the form is empty, and what is entered there becomes its first row.
  const row = domID ?? rows.of(formNo)[0]?.domID ?? '1'
  const isPart = details.hasSeveralRows(formNo) || details.isSubForm(formNo)
  // Who comes back from one of its sub-forms, or from its taxes, has had the row open all the time.
  const open = [taxed?.row, openRow].find((one) => one?.formNo === formNo && one.domID === row)
  const before = open ? open.before : isPart ? noteBefore(editor, formNo, isNew) : undefined
  const here = 'over' in place && place.formNo === formNo ? place : undefined
  const list = open?.list ?? (here?.kind === 'rows' ? here.before : here?.list)
  const shown = { kind: 'form', formNo, domID: row, before, list } satisfies Shown
  showPlace(editor, shown, (until) => {
    const drawn = drawFreeformPage(editor, shown, until)
    swipeToNeighbours(editor, drawn.element, until)
    return drawn
  })
}

/** Shows the titles of a form's rows; of a sub-form, those that belong to a row. `known`: how things were when its user came there first. */
export function showTableFormPage(editor: Editor, formNo: number, parent?: string, known?: RowBefore): void {
  const isOwn = editor.details.isSubForm(formNo) && (isChoice(editor, formNo) || isFilledIn(editor, formNo))
  const isTaxes = formNo === taxForm
  const before = known ?? (isTaxes ? editor.taxed?.before : isOwn ? noteBefore(editor, formNo, false) : undefined)
  const draw = isTaxes ? drawTaxes : drawRowList
  showPlace(editor, { kind: 'rows', formNo, parent, before }, (until) => {
    void drawInWords(editor, until)
    return draw(editor, formNo, until, parent)
  })
}

/** Words that came too late for the rows take the place of their codes, unless something is entered there by now. */
async function drawInWords(editor: Editor, until: AbortSignal): Promise<void> {
  const layout = editor.layouts?.layouts.get(String(editor.formNo))
  const coming = layout && comingOptions(layout)
  if (!coming) return
  await coming
  const { place } = editor
  if (!until.aborted && place.kind === 'rows' && !place.entryRows.length)
    showTableFormPage(editor, place.formNo, place.parent, place.before)
}

/** Brings a row before the user where it is filled in: among the others, or in a form of its own. */
export function showRow(editor: Editor, formNo: number, domID: string, isNew = false): void {
  if (!isFilledIn(editor, formNo)) {
    showFreeFormPage(editor, formNo, domID, isNew)
    return
  }
  const { place, rows, subFormRows } = editor
  const column = subFormRows.parentKeyCol(formNo)
  const parent = column ? (rows.get(formNo, domID)?.fields.get(column)?.value ?? '') : undefined
  // A list that is drawn anew could be cancelled only from here on.
  if (place.kind !== 'rows' || place.formNo !== formNo || (column && place.parent !== parent)) showTableFormPage(editor, formNo, parent)
  openInPlace(editor, domID, isNew)
}

/** Shows the form's list of rows, or the fields of its one row, as the form wants it. */
export function showForm(editor: Editor, formNo: number): void {
  if (editor.details.hasSeveralRows(formNo)) showTableFormPage(editor, formNo)
  else showFreeFormPage(editor, formNo)
}
