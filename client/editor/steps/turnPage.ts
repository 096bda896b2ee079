import { nextPage, previousPage } from '../../../wire/records/wizardPages.ts'
import { ask } from '../../core/requests/ask.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { showForm } from '../place/showForm.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { editedForm, stepManner } from '../requests/requests.ts'
import { settleAnswer } from '../requests/settleAnswer.ts'
import { offerRows } from '../rows/choice/offerRows.ts'
import { onNext } from './onNext.ts'
import { onPrevious } from './onPrevious.ts'

/**
 * Gives the server the page that is left, and shows the next or the previous one as the server has it. Of a record that is only viewed the
 * server has no pages.
 */
const turnPage =
  (exchange: typeof nextPage, step: 1 | -1, turnHere: (editor: Editor) => Promise<void>) =>
  async (editor: Editor): Promise<void> => {
    const { details, formNo, mode, left, rows, subFormRows, model, entry } = editor
    if (mode === 'V') return turnHere(editor)
    const pages = details.forms.map(({ no }) => Number(no)).filter((form) => !details.isSubForm(form))
    const target = pages[pages.indexOf(details.getParentFormNo(formNo)) + step]
    // Who goes back may leave a page half done.
    if (!target || !(await needLayout(editor, target)) || (step > 0 && !checkForm(editor))) return
    const detailOf = (form: number): string => model.getEditorXMLFromMap(entry.object.name, form)
    const detail = detailOf(formNo)
    const page = { ...editedForm(editor, formNo), details: detail + subFormRows.formsOf(formNo).map(detailOf).join('') }
    // Whoever goes back has been there: he isn't held where the network has gone.
    const manner = stepManner(editor, { step: 'next', form: formNo, next: target, detail }, step < 0)
    const reply = await settleAnswer(editor, exchange, await ask(exchange, page, manner))
    if (!reply || left.aborted) return
    rows.getFormData(reply.kind === 'rows' ? reply.xml : '', target)
    await offerRows(editor, target)
    if (!left.aborted) showForm(editor, target)
  }

export const turnToNext = turnPage(nextPage, 1, onNext)
export const turnToPrevious = turnPage(previousPage, -1, onPrevious)
