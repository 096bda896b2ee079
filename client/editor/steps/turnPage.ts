import { isOnline } from '../../../bridges/phone/network.ts'
import type { FormRows } from '../../../wire/records/formRows.ts'
import { nextPage, previousPage } from '../../../wire/records/wizardPages.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { showForm } from '../place/showForm.ts'
import { isFollowed } from '../requests/beginWizard.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { askStep, editedForm } from '../requests/requests.ts'
import { settleAnswer } from '../requests/settleAnswer.ts'
import { offerRows } from '../rows/choice/offerRows.ts'
import { proposeRows } from '../rows/store/proposeRows.ts'
import { onNext } from './onNext.ts'
import { onPrevious } from './onPrevious.ts'

/** The page after the one that is left, or before it. */
function pageFrom({ details, formNo }: Editor, step: 1 | -1): number | undefined {
  const pages = details.forms.map(({ no }) => Number(no)).filter((form) => !details.isSubForm(form))
  return pages[pages.indexOf(details.getParentFormNo(formNo)) + step]
}

/** The page that is left, as the server keeps it. */
function leftPage(editor: Editor) {
  const { formNo, subFormRows, model, entry } = editor
  const detailOf = (form: number): string => model.getEditorXMLFromMap(entry.object.name, form)
  const detail = detailOf(formNo)
  return { detail, page: { ...editedForm(editor, formNo), details: detail + subFormRows.formsOf(formNo).map(detailOf).join('') } }
}

/** Shows a page as the server has it. The phone knows it only as it was when its user last went on from it. */
async function showPage(editor: Editor, target: number, answer: Answer<FormRows>): Promise<void> {
  const reply = await settleAnswer(editor, nextPage, answer)
  if (!reply || editor.left.aborted) return
  if (reply.kind === 'rows' && editor.isOffline) proposeRows(editor, target, reply.xml)
  else if (reply.kind === 'rows') editor.rows.getFormData(reply.xml, target)
  await offerRows(editor, target)
  if (!editor.left.aborted) showForm(editor, target)
}

/** Gives the server the page that is left, and shows the next one. Of a record that is only viewed the server has no pages. */
export async function turnToNext(editor: Editor): Promise<void> {
  if (editor.mode === 'V') return onNext(editor)
  const target = pageFrom(editor, 1)
  if (!target || !(await needLayout(editor, target)) || !checkForm(editor)) return
  const { detail, page } = leftPage(editor)
  await showPage(editor, target, await askStep(editor, nextPage, page, { step: 'next', form: editor.formNo, next: target, detail }))
}

/**
 * As `turnToNext`, but whoever goes back has been there, and may leave a page half done: where the server can't be reached, or hasn't
 * followed him, he goes back without it. It hears of everything before the next step.
 */
export async function turnToPrevious(editor: Editor): Promise<void> {
  if (editor.mode === 'V') return onPrevious(editor)
  const target = pageFrom(editor, -1)
  const canAsk = !editor.isOffline && isFollowed(editor) && isOnline() && !(await findNetworkProblem())
  if (canAsk && target && (await needLayout(editor, target))) {
    const answer = await ask(previousPage, leftPage(editor).page, { signal: editor.left })
    if (answer.kind !== 'failed' && answer.kind !== 'not sent') return showPage(editor, target, answer)
  }
  editor.followedIn = ''
  return onPrevious(editor)
}
