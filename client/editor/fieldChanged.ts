import type { FieldId } from '../objects/fieldKey.ts'
import type { Editor } from './Editor.ts'

/** The user is done with a field whose value is another now: the object's own rules run, then the server's where it wants to know. */
export const fieldChanged: (editor: Editor, field: FieldId, before: string) => void = () => {
  throw new Error('fieldChanged is not there yet')
}
