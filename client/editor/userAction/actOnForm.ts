import { isOnline } from '../../../bridges/phone/network.ts'
import { findDetails, normalDomID, readDetails } from '../../../wire/records/detailXml.ts'
import { nameRows, writeFormRows } from '../../../wire/records/formRows.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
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
  work: (place: Extract<Place, { over: unknown }>, meant: readonly RecordRow[]) => Promise<string | undefined>,
): Promise<void> {
  const { place, left, rows, subFormRows } = editor
  if (!('over' in place)) return
  if (leaveToPhone(editor) || !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  if (!endInPlace(editor) || !checkForm(editor)) return
  const { formNo } = place
  const only = row ?? (place.kind === 'form' ? place.domID : undefined)
  const listed = rows.of(formNo, place.kind === 'rows' ? place.parent : undefined)
  const meant = listed.filter(({ domID }) => only === undefined || domID === only)
  const xml = await work(place, meant)
  if (xml === undefined || left.aborted) return
  // The server may have worked on all rows, and says so by their number.
  const details = findDetails(xml, formNo)
  const asked = (details.length === listed.length ? listed : meant).map(({ domID }) => domID)
  // An action may add rows to the form. Where a single one is meant, only beside those that say which they are.
  const mayAdd = only === undefined || !asked.length || details.some((detail) => detail.hasAttribute('domID'))
  const last = mayAdd ? Number(rows.getLastDomId(formNo)) - 1 : undefined
  // Where its user means a single one, the others would change out of his sight.
  const isMeant = (id: string): boolean => only === undefined || normalDomID(id) === normalDomID(only) || !rows.get(formNo, id)
  const given = readDetails(nameRows(xml, formNo, asked, last), formNo).filter(({ domID }) => isMeant(domID))
  const known = given.filter(({ domID }) => rows.get(formNo, domID))
  enterRows(editor, given, subFormRows.parentIn(formNo, place))
  // New ones stand there as they came, but for the key that they have got.
  const ids = known.map(({ domID }) => domID)
  takeRows(editor, formNo, ids, writeFormRows(known))
}
