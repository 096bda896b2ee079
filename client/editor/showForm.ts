import type { Editor } from './Editor.ts'

/** Loads a row of a form from its stored XML and shows its fields. */
export const showFreeFormPage: (editor: Editor, formNo: number, domID?: string) => void = () => {
  throw new Error('showFreeFormPage is not there yet')
}

/** Shows the titles of a form's rows. */
export const showTableFormPage: (editor: Editor, formNo: number) => void = () => {
  throw new Error('showTableFormPage is not there yet')
}

/** One or the other, as the form wants it. */
export const showForm: (editor: Editor, formNo: number) => void = () => {
  throw new Error('showForm is not there yet')
}
