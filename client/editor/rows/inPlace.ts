import { focusable } from '../../../kit/focus.ts'
import { session } from '../../core/session.ts'
import { focusToNextWidget } from '../../fields/layout/focusToNextWidget.ts'
import type { Editor, EntryRow, Place } from '../Editor.ts'
import { DefaultItemChange } from '../order/DefaultItemChange.ts'
import { isChoice } from './choice/offerRows.ts'
import { noteBefore } from './store/rowBefore.ts'

/**
 * Whether the rows of a form are filled in where they stand, in their list. What belongs to a row, and what scans its fields, has its
 * place only beside a form of its own.
 */
export function isFilledIn(editor: Editor, formNo: number): boolean {
  const { details, mode, subFormRows } = editor
  if (mode === 'V' || !details.hasSeveralRows(formNo) || subFormRows.formsOf(formNo).length || details.isTaxed(formNo)) return false
  const { scrFlag = '', scanMetadata = '' } = details.getFormDetails(formNo) ?? {}
  // A card leads to the form of its row.
  if (scrFlag.toUpperCase() === 'C') return false
  return isChoice(editor, formNo) || (details.isSubForm(formNo) && !scanMetadata.includes('<INPUT_SCAN'))
}

/** Whether they stand in a table, in which all cells are open at once. */
export const isTable = (editor: Editor, formNo: number): boolean => session.page.callerInterface === 'BROWSER' && isFilledIn(editor, formNo)

/** The row of a list that stands open, with its fields in its place. */
export const openInList = (place: Place): EntryRow | undefined =>
  place.kind === 'rows' ? place.entryRows.find(({ before }) => before) : undefined

/** Turns a row of the list on screen into its fields. The one that was open before keeps what was typed there. */
export function openInPlace(editor: Editor, domID: string, isNew = false): void {
  const { place, model } = editor
  if (place.kind !== 'rows' || openInList(place)?.domID === domID) return
  const before = noteBefore(editor, place.formNo, isNew)
  model.setDomId(domID)
  place.fillIn?.({ domID, before })
  editor.redraw()
  const row = place.fillIn ? undefined : place.bringOutRow?.(domID)
  if (row) focusToNextWidget(row)
  DefaultItemChange(editor, place.formNo, domID)
}

/** Shows the open row by its words again. */
export function closeInPlace({ place, redraw }: Editor): void {
  const open = openInList(place)
  if (!open || place.kind !== 'rows') return
  place.fillIn?.()
  redraw()
  // The pressed button has gone with the fields: keys and screen readers go on from the row.
  const row = document.activeElement?.closest('.page') ? undefined : place.bringOutRow?.(open.domID)
  if (row) (row.matches('button') ? row : focusable(row)[0])?.focus({ preventScroll: true })
}
