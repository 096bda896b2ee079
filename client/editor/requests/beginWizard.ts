import { isOnline } from '../../../bridges/phone/network.ts'
import { createWizardBean, type WizardBean } from '../../../wire/records/wizardBean.ts'
import { ask } from '../../core/requests/ask.ts'
import { sessionName } from '../../core/requests/sessionMark.ts'
import type { Editor, Obstacle } from '../Editor.ts'
import { text } from '../texts.ts'
import { loadRecord } from './loadRecord.ts'
import { reachStart } from './reachStart.ts'
import { orByPhone, stepManner } from './requests.ts'
import { settleRefusal } from './settleRefusal.ts'

const wizardBean = ({ entry, editorId, details, rows }: Editor): WizardBean => ({
  object: entry.object.name,
  editorId,
  details: rows.allDetails(),
  formCount: details.forms.length,
})

/**
 * Has the server begin a wizard, with the rows of the record that is edited. What is in the way, in words for the user; empty when nothing
 * is.
 */
export async function beginWizard(editor: Editor): Promise<string> {
  const { rows } = editor
  const isNew = editor.mode === 'A'
  if (!isNew) {
    const problem = await loadRecord(editor)
    // Nobody goes from page to page on the server to look at a record, or with the phone.
    if (problem || editor.mode === 'V' || editor.isOffline) return problem
  }
  const answer = await orByPhone(editor, () => ask(createWizardBean, wizardBean(editor), stepManner(editor, { step: 'open', form: 1 })))
  const isRefused = answer.kind === 'refused' && !(answer.warning && (await settleRefusal(editor, answer)))
  if (isRefused || answer.kind === 'failed') return answer.message
  if (answer.kind !== 'reply' && answer.kind !== 'refused') return text.notLoaded
  editor.followedIn = sessionName()
  const reply = answer.kind === 'reply' ? answer.reply : createWizardBean.read(answer.text)
  if (reply.kind === 'rows') rows.getFormData(reply.xml)
  return isNew ? reachStart(editor) : ''
}

/** Whether the server has followed the user up to here. It forgets a wizard with the session in which it has begun. */
export const isFollowed = ({ followedIn }: Editor): boolean => followedIn === undefined || followedIn === sessionName()

/** Has the server begin a wizard anew, with all that its user has entered up to here, where it hasn't followed him. */
export async function catchUp(editor: Editor, isLocal = false): Promise<Obstacle | undefined> {
  // Without a network the next step finds out by itself who answers it.
  if (editor.mode === 'V' || editor.isOffline || isFollowed(editor) || !isOnline()) return undefined
  const manner = stepManner(editor, { step: 'open', form: 1 }, isLocal)
  const answer = await ask(createWizardBean, wizardBean(editor), manner)
  // The server has warned of the same before, and the user has gone on.
  if (answer.kind !== 'reply' && !(answer.kind === 'refused' && answer.warning)) return answer
  editor.followedIn = sessionName()
  return undefined
}
