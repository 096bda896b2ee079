import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text as frame } from '../../core/texts.ts'
import type { Editor } from '../Editor.ts'
import { leadToField } from '../place/leadToField.ts'
import { text } from '../texts.ts'

/**
 * Where what belongs to a typed code couldn't be looked up, the name and price of the one before still stand beside it. Its user is asked
 * once whether he has seen to them. False: he is led there.
 */
export async function confirmUnmatched(editor: Editor): Promise<boolean> {
  const { model } = editor
  const fields = model.unmatched()
  const [first] = fields
  if (!first) return true
  const values = fields.map((field) => `"${model.get(field).value}"`).join(', ')
  const isMeant = await ZynAlert.confirm(fillIn(text.unmatched, values), frame.goOn, frame.check)
  for (const field of fields) model.noteAsked(field)
  if (!isMeant) leadToField(editor, first)
  return isMeant
}
