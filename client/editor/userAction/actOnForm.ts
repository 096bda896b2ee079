import { isOnline } from '../../../bridges/phone/network.ts'
import { readActionRows, writeFormRows } from '../../../wire/records/formRows.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor, Place } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { leaveToPhone } from '../requests/leaveToPhone.ts'
import { enterRows } from '../rows/store/enterRows.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { endInPlace } from '../steps/endInPlace.ts'

/**
 * Puts the rows that the server makes of the form on screen into that form. `work` asks for them, and isn't called while something there
 * is half done or wrong; it gives nothing where its user has been told why there are none. `row`: only that one of a list is meant.
 */
export async function actOnForm(
  editor: Editor,
  row: string | undefined,
  work: (place: Extract<Place, { over: unknown }>, meant: readonly string[]) => Promise<string | undefined>,
): Promise<void> {
  const { place, left, rows, subFormRows } = editor
  if (!('over' in place)) return
  if (leaveToPhone(editor) || !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  if (!endInPlace(editor) || !checkForm(editor)) return
  const { formNo } = place
  const only = row ?? (place.kind === 'form' ? place.domID : undefined)
  const listed = rows.of(formNo, place.kind === 'rows' ? place.parent : undefined).map(({ domID }) => domID)
  const meant = only === undefined ? listed : [only]
  const xml = await work(place, meant)
  if (xml === undefined || left.aborted) return
  // The server may have worked on all rows. Where its user means a single one, the others would change out of his sight.
  const made = readActionRows(xml, formNo, [listed, meant], Number(rows.getLastDomId(formNo)) - 1)
  const added = made.filter(({ domID }) => !rows.get(formNo, domID))
  const known = made.filter((row) => !added.includes(row) && rows.get(formNo, row.domID) === rows.get(formNo, only ?? row.domID))
  enterRows(editor, [...known, ...added], subFormRows.parentIn(formNo, place))
  // New ones stand there as they came, but for the key that they have got.
  takeRows(editor, formNo, [], writeFormRows(known))
}
