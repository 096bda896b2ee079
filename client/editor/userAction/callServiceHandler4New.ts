import { isOnline } from '../../../bridges/phone/network.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from '../../../wire/records/changeSet.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
import { userAction } from '../../../wire/records/userAction.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { checkForm } from '../place/checkForm.ts'
import { settleAnswer } from '../requests/settleAnswer.ts'
import { worksOffline } from '../requests/worksOffline.ts'
import { enterRows } from '../rows/store/enterRows.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { endInPlace } from '../steps/endInPlace.ts'
import { ClientServiceHandler4Container } from './ClientServiceHandler4Container.ts'

const actionWords = { A: 'ADD', E: 'EDIT', V: '' }

/** Asks the user what an action wants to know, and puts what follows from it into the form that he is in. */
export async function callServiceHandler4New(editor: Editor, { action, row }: Press): Promise<void> {
  const { place, entry, editorId, keys, mode, model, left, rows } = editor
  if (!action || !('formNo' in place)) return
  if (worksOffline(editor) || !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  if (!endInPlace(editor) || !checkForm(editor)) return
  const { formNo: form } = place
  const object = entry.object.name
  const meant = row ?? (place.kind === 'form' ? place.domID : undefined)
  const all = place.kind === 'rows' ? rows.of(form, place.parent) : rows.of(form)
  const details = all
    .filter(({ domID }) => meant === undefined || domID === meant)
    .map(({ domID }) => model.getWizardDetailXml(object, form, domID))
  const header = writeChangeSetHeader({
    ...{ objName: object, objContext: action.objContext, editFlag: 'E', keyValue: keys.replace(/:$/, ''), action: actionWords[mode] },
  })
  const asked = { object, action, refId: keys.replace(/:$/, ''), editorId, isDetailForm: place.kind === 'form' }
  const request = { ...asked, isNew: mode === 'A', form, changes: ChangeSetEnvelope(header, details.join('')) }
  const answer = await ask(userAction, request, { busy: action.title, gates: true, mayGoOn: true, signal: left })
  const toFill = await settleAnswer(editor, userAction, answer)
  if (!toFill || left.aborted) return
  const reply = await new ClientServiceHandler4Container(editor, asked, header, toFill).result
  if (reply?.kind !== 'rows' || left.aborted) return
  enterRows(editor, readDetails(reply.xml, form))
  takeRows(editor, form, model.domID, reply.xml)
}
