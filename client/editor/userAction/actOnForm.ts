import { isOnline } from '../../../bridges/phone/network.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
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
 * is half done or wrong; it gives nothing where its user has been told why there are none.
 */
export async function actOnForm(
  editor: Editor,
  work: (place: Extract<Place, { over: unknown }>) => Promise<string | undefined>,
): Promise<void> {
  const { place, left, model } = editor
  if (!('over' in place)) return
  if (leaveToPhone(editor) || !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  if (!endInPlace(editor) || !checkForm(editor)) return
  const xml = await work(place)
  if (xml === undefined || left.aborted) return
  enterRows(editor, readDetails(xml, place.formNo))
  takeRows(editor, place.formNo, model.domID, xml)
}
