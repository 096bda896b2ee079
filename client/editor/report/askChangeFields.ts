import { isOnline } from '../../../bridges/phone/network.ts'
import type { ItemChangeFields } from '../../../wire/details/itemChangeFields.ts'
import { reportChangeFields } from '../../../wire/printing/enteredCriteria.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import type { Editor } from '../Editor.ts'
import { entered } from './entered.ts'

/** Without a network nothing follows from what is entered: a phone that lacks the list does without it. */
export async function askChangeFields(editor: Editor, manner: Manner): Promise<Answer<ItemChangeFields>> {
  const answer = await ask(reportChangeFields, entered(editor), { ...manner, gates: isOnline() })
  return answer.kind === 'failed' && !isOnline() ? { kind: 'reply', reply: new Map(), stored: false } : answer
}
