import { taxForm } from '../../../wire/records/taxes.ts'
import type { Editor } from '../Editor.ts'

/**
 * Whether this user may enter something into the open record: who may add records fills in a new one with all its lines, though he may
 * change no other. What waits on this phone its user can still correct, whatever has become of his rights.
 */
export function mayEnter({ details, isOffline, mode, ways }: Editor): boolean {
  if (mode === 'V') return false
  return isOffline || ways.isForAll === true || (mode === 'A' ? details.canAdd : details.canEdit)
}

/**
 * Whether he may take rows out of a form: of a transaction every one may go; of other records those of forms whose actions say so. Which
 * taxes a row has is for the server to say.
 */
export function mayDelete(editor: Editor, formNo: number): boolean {
  const { details, objectType } = editor
  const isForAll = objectType.toUpperCase() === 'T' || details.object.rights.includes('*')
  return formNo !== taxForm && mayEnter(editor) && (isForAll || details.getActionWrapper(formNo)?.values.includes('Q') === true)
}
