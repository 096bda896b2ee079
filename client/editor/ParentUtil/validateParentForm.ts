import type { FormRows } from '../../../wire/formRows.ts'
import type { Answer } from '../../core/ask.ts'
import type { Editor } from '../Editor.ts'

/** Has the server check the current form. Nobody is asked about a record that is only viewed. */
export const validateParentForm: (editor: Editor) => Promise<Answer<FormRows>> = () => {
  throw new Error('validateParentForm is not there yet')
}
