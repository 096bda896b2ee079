import { createWizardBean } from '../../../wire/records/wizardBean.ts'
import { ask } from '../../core/requests/ask.ts'
import type { Editor } from '../Editor.ts'
import { startBlankRecord } from '../place/startBlankRecord.ts'
import { text } from '../texts.ts'
import { needLayout } from './loadLayouts.ts'
import { fillIn, loadRecord } from './loadRecord.ts'
import { stepManner } from './requests.ts'
import { settleRefusal } from './settleRefusal.ts'

/**
 * Has the server begin a wizard, with the rows of the record that is edited. What is in the way, in words for the user; empty when nothing
 * is.
 */
export async function beginWizard(editor: Editor): Promise<string> {
  const { entry, details, rows, startForm: form = 1 } = editor
  const isNew = editor.mode === 'A'
  if (!isNew) {
    const problem = await loadRecord(editor)
    // Nobody goes from page to page on the server to look at a record, or with the phone.
    if (problem || editor.mode === 'V' || editor.isOffline) return problem
  }
  const wizard = { object: entry.object.name, editorId: editor.editorId, details: rows.allDetails(), formCount: details.forms.length }
  const answer = await ask(createWizardBean, wizard, stepManner(editor, { step: 'open', form }))
  const isRefused = answer.kind === 'refused' && !(answer.warning && (await settleRefusal(editor, answer)))
  if (isRefused || answer.kind === 'failed') return answer.message
  if (answer.kind !== 'reply' && answer.kind !== 'refused') return text.notLoaded
  const reply = answer.kind === 'reply' ? answer.reply : createWizardBean.read(answer.text)
  if (reply.kind === 'rows') rows.getFormData(reply.xml)
  if (!(await needLayout(editor, form))) return text.notLoaded
  if (!rows.of(form).length) startBlankRecord(editor, form)
  if (isNew) fillIn(editor, form)
  return ''
}
