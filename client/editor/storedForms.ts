import type { DetailRow } from '../../wire/detailXml.ts'
import type { Editor } from './Editor.ts'

/** Cuts a reply about the whole record into the stored XML of each form. */
export const saveAllFormDataMap: (editor: Editor, reply: string) => void = () => {
  throw new Error('saveAllFormDataMap is not there yet')
}

/** Puts the rows of a form, as they stand in the model, into its stored XML. Every way off a form or row begins with it. */
export const keepForm: (editor: Editor, formNo?: number) => void = () => {
  throw new Error('keepForm is not there yet')
}

/** The rows of a form as they are stored, without those that are to be deleted. */
export const storedRows: (editor: Editor, formNo: number) => DetailRow[] = () => {
  throw new Error('storedRows is not there yet')
}

/** Marks a row for deletion; one that the server doesn't know yet is dropped. */
export const deleteRow: (editor: Editor, formNo: number, domID: string) => void = () => {
  throw new Error('deleteRow is not there yet')
}

/** All forms for the summary, without deleted rows. */
export const generateAllFormXML: (editor: Editor) => string = () => {
  throw new Error('generateAllFormXML is not there yet')
}

/** All forms for the server, deleted rows included. */
export const allDetails: (editor: Editor) => string = () => {
  throw new Error('allDetails is not there yet')
}
