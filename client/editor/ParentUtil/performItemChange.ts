import type { FieldId } from '../../objects/fieldKey.ts'
import type { Editor } from '../Editor.ts'

/** Sends a change and applies its reply, sparing what was typed meanwhile. True when it was applied or there was nothing to send. */
export const performItemChange: (editor: Editor, field: FieldId) => Promise<boolean> = () => {
  throw new Error('performItemChange is not there yet')
}
