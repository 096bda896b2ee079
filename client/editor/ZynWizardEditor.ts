import { filterSelectedDetails } from '../../wire/records/detailFilters.ts'
import { finishWizard } from '../../wire/records/finishTransaction.ts'
import { newRow } from '../../wire/records/newRow.ts'
import type { Editor, EditorWays } from './Editor.ts'
import { wizardHeader } from './place/wizardHeader.ts'
import { beginWizard, catchUp } from './requests/beginWizard.ts'
import { onNext } from './steps/onNext.ts'
import { enterGivenValues, pageOpened } from './steps/pageOpened.ts'
import { ZynTransEditor } from './ZynTransEditor.ts'

/** Whoever goes on reaches another page, or stays where he is. */
async function goOn(editor: Editor): Promise<void> {
  const { formNo } = editor
  await onNext(editor)
  if (editor.formNo !== formNo) pageOpened(editor)
}

/** The editor of wizards: a transaction that its user walks through page by page, while the server follows him. */
export const ZynWizardEditor: EditorWays = {
  ...ZynTransEditor,
  kind: 'wizard',
  begin: beginWizard,
  catchUp,
  opened(editor) {
    pageOpened(editor)
    enterGivenValues(editor)
  },
  presses: { ...ZynTransEditor.presses, next: goOn },
  newRow,
  finish: finishWizard,
  waits: 'all',
  summaryRows: filterSelectedDetails,
  drawHeader: (editor) => wizardHeader(editor),
  namesForm: true,
  drawFurtherForms: undefined,
}
