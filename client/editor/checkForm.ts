import type { Editor } from './Editor.ts'

/** Checks the fields that stand before the user and marks those that are wrong. False: he has been led to the first of them. */
export const checkForm: (editor: Editor) => boolean = () => {
  throw new Error('checkForm is not there yet')
}
