import type { EditorEntry } from '../objects/EditorEntry.ts'

/** What the page functions of an object's script are told. */
export interface ScriptCall {
  formNo: number
  /** "itemchange", "post_itemchange". */
  event: string
  /** The rows of the form. */
  detail: string
  field: string
  domID: string
  formName: string
  value: string
}

/** The rules that an object has in the client. Their answer is XML that is applied like a reply; empty when there is nothing to do. */
export interface ObjectScript {
  itemchangeData(call: ScriptCall): string
  postItemchangeData(call: ScriptCall): string
}

/** All scripts define the same names on the page: the functions are taken from it as soon as theirs has loaded. From the server, else from the device. */
export const loadObjectScript: (entry: EditorEntry) => Promise<ObjectScript | undefined> = () => {
  throw new Error('loadObjectScript is not there yet')
}
