import type { FieldId } from '../objects/fieldKey.ts'
import type { Editor } from './Editor.ts'

/** Shows the form and row of a field if need be, opens its box and gives it the focus. */
export const leadToField: (editor: Editor, field: FieldId) => void = () => {
  throw new Error('leadToField is not there yet')
}
