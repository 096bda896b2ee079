import type { Answer } from '../core/ask.ts'
import type { Editor } from './Editor.ts'

/** Tells what the server has against it. True when the user confirms a mere warning; else he is led to the field that it is about. */
export const settleRefusal: (editor: Editor, refusal: Extract<Answer<unknown>, { kind: 'refused' }>) => Promise<boolean> = () => {
  throw new Error('settleRefusal is not there yet')
}
