/*
 * Runs an action in two rounds within `actOnForm`: the first request sends the rows that are meant
 * and gets a form to fill in, and the container sends that form and waits for the rows. Giving up
 * in either round returns nothing, and the form on screen stays as it was.
 */
import { ChangeSetEnvelope, writeChangeSetHeader } from '../../../wire/records/changeSet.ts'
import { userAction } from '../../../wire/records/userAction.ts'
import { ask } from '../../core/requests/ask.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { settleAnswer } from '../requests/settleAnswer.ts'
import { actOnForm } from './actOnForm.ts'
import { ClientServiceHandler4Container } from './ClientServiceHandler4Container.ts'

const actionWords = { A: 'ADD', E: 'EDIT', V: '' }

/** Asks the user what an action wants to know, and puts what follows from it into the form that he is in. */
export async function callServiceHandler4New(editor: Editor, { action, row }: Press): Promise<void> {
  const { entry, editorId, keys, mode, model, left } = editor
  if (!action) return
  const object = entry.object.name
  // The server gets the key without its closing colon: 'SO-09998:' becomes 'SO-09998'.
  const refId = keys.replace(/:$/, '')
  await actOnForm(editor, row, 'those meant', async (place, meant) => {
    const { formNo: form } = place
    const details = meant.map((domID) => model.getWizardDetailXml(object, form, domID))
    const header = writeChangeSetHeader({
      objName: object,
      objContext: action.objContext,
      editFlag: 'E',
      keyValue: refId,
      action: actionWords[mode],
    })
    // Both rounds share these values and the header, so that the second request speaks of the same
    // record and action as the first.
    const asked = { object, action, refId, editorId, isDetailForm: place.kind === 'form' }
    const request = { ...asked, isNew: mode === 'A', form, changes: ChangeSetEnvelope(header, details.join('')) }
    const answer = await ask(userAction, request, { busy: action.title, gates: true, signal: left })
    const toFill = await settleAnswer(editor, userAction, answer)
    if (!toFill || left.aborted) return undefined
    const reply = await new ClientServiceHandler4Container(editor, asked, header, toFill).result
    return reply?.kind === 'rows' ? reply.xml : undefined
  })
}
