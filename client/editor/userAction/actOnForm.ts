import { isOnline } from '../../../bridges/phone/network.ts'
import { isChosen, isOffered } from '../../../wire/records/detailXml.ts'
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
 * is half done or wrong; it gives nothing where its user has been told why there are none. `row`: only that one of a list is meant. `sent`: what
 * the server hears of the form.
 */
export async function actOnForm(
  editor: Editor,
  row: string | undefined,
  sent: 'all rows' | 'those meant',
  work: (place: Extract<Place, { over: unknown }>, meant: readonly string[]) => Promise<string | undefined>,
): Promise<void> {
  const { place, left, rows, subFormRows } = editor
  if (!('over' in place)) return
  if (leaveToPhone(editor) || !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  if (!endInPlace(editor) || !checkForm(editor)) return
  const { formNo } = place
  const parent = subFormRows.parentIn(formNo, place)
  const only = row ?? (place.kind === 'form' ? place.domID : undefined)
  const meant = only === undefined ? rows.of(formNo, parent).map(({ domID }) => domID) : [only]
  const xml = await work(place, meant)
  if (xml === undefined || left.aborted) return
  // Also those that are to be deleted, though the server may have left them out.
  const all = sent === 'all rows' ? rows.choiceOf(formNo).filter((one) => !isOffered(one)) : []
  const asked = [all, all.filter(isChosen)].map((some) => some.map(({ domID }) => domID))
  const made = readActionRows(xml, formNo, [...asked, meant], Number(rows.getLastDomId(formNo)) - 1)
  // The server may have worked on all of them: those that aren't meant would change out of their user's sight.
  const open = only === undefined ? rows.choiceOf(formNo, parent) : [rows.get(formNo, only)]
  const added = made.filter(({ domID }) => !rows.get(formNo, domID))
  const known = made.filter((one) => !added.includes(one) && open.includes(rows.get(formNo, one.domID)))
  enterRows(editor, [...known, ...added], parent)
  // New ones stand there as they came, but for the key that they have got.
  takeRows(editor, formNo, [], writeFormRows(known))
}
