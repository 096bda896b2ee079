import type { Editor } from './Editor.ts'

/** What the server has put into a new row has consequences, too: sends the change of each of its item-change fields that holds a value. */
export const DefaultItemChange: (editor: Editor, formNo: number, domID: string) => void = () => {
  throw new Error('DefaultItemChange is not there yet')
}
