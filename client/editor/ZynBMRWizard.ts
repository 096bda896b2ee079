import { finishPages } from '../../wire/records/wizardPages.ts'
import type { EditorWays } from './Editor.ts'
import { enterGivenValues } from './steps/pageOpened.ts'
import { turnToNext, turnToPrevious } from './steps/turnPage.ts'
import { ZynWizardEditor } from './ZynWizardEditor.ts'

/** The wizard whose pages the server keeps: each press hands over the page that is left, and gets the one to be shown. */
export const ZynBMRWizard: EditorWays = {
  ...ZynWizardEditor,
  opened: enterGivenValues,
  presses: { ...ZynWizardEditor.presses, next: turnToNext, previous: turnToPrevious },
  // An old one would answer for the server.
  keepsNewRows: false,
  finish: finishPages,
  hotKeys: ['next', 'prev', 'finish'],
}
