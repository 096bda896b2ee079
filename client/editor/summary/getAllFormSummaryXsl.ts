import type { Booked } from '../../../wire/finishTransaction.ts'
import type { Editor } from '../Editor.ts'

/** Makes the summary of a booked transaction and shows it, in place of the editor. */
export const getAllFormSummaryXsl: (editor: Editor, booked: Booked, summary: string) => Promise<void> = () => {
  throw new Error('getAllFormSummaryXsl is not there yet')
}
