import { checkNull } from '../../../kit/texts/checkNull.ts'
import { isSameName } from '../../../kit/texts/isSameName.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { isNo, isYes } from '../../../wire/flags.ts'
import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'
import type { Changed } from '../../core/requests/change.ts'
import { canOpen, type Screens } from '../../core/screens.ts'
import type { Acted, ActedRecord } from './Acted.ts'
import { callServiceHandler } from './serviceHandlers.ts'

/** By the letter of an action. */
const editorModes: Record<string, Screens['editor']['mode']> = { A: 'A', I: 'A', E: 'E', V: 'V', K: 'V' }

function handlerOf({ serviceHandler }: ActionInfoBean): string {
  const handler = checkNull(serviceHandler).trim()
  return handler === '0' ? '' : handler
}

/** How the editor opens for an action that the server doesn't run itself. */
export const editorMode = (action: ActionInfoBean): Screens['editor']['mode'] | undefined =>
  handlerOf(action) ? undefined : editorModes[action.id.trim().toUpperCase()]

export const isEnabled = ({ enabled }: ActionInfoBean): boolean => !isNo(enabled)

/** Opens a page of the server that makes a file of the records, for others like them to be entered in. */
export const isTemplate = ({ id }: ActionInfoBean): boolean => id.trim().toUpperCase() === 'UO'

/** Has its user fill in something, and changes the form that he is in. */
export const asksUser = (action: ActionInfoBean): boolean => handlerOf(action) === '4'

/** Gives the form new data: while that is being filled in, it works on what has been entered. */
export const fillsForm = (action: ActionInfoBean): boolean => handlerOf(action) === '3'

/** What can't be run isn't offered. An action that asks its user needs a record that is being edited. */
export function canPerform(action: ActionInfoBean): boolean {
  const handler = handlerOf(action)
  if (isTemplate(action)) return isEnabled(action)
  return isEnabled(action) && (handler ? !asksUser(action) : editorMode(action) !== undefined && canOpen('editor'))
}

/** Whether the user is asked before it runs. Among the options of a record "Cancel" is where he looks for the way out. */
export const asksFirst = ({ title, confirmationReq, showConfirm }: ActionInfoBean): boolean =>
  isYes(confirmationReq) || isYes(showConfirm) || isSameName(title.trim(), 'Cancel')

/** Has the server run an action for one record. `forced`: the user has confirmed a warning. Whoever asked tells him how it ended. */
export async function performAction(
  { entry, editorId }: Acted,
  action: ActionInfoBean,
  { key: keys, keyNames }: ActedRecord,
  { busy, forced }: { busy: string; forced: boolean },
): Promise<Changed<ChangedColumn | undefined>> {
  const call = { object: entry.name, action, handler: handlerOf(action), keyNames, keys, forced }
  if (editorId === undefined) return callServiceHandler(call, { busy })
  const answer = await callServiceHandler({ ...call, record: { editorId, keyValue: keys } }, { busy })
  // The reply to such a call names no column.
  return answer.kind === 'reply' ? { ...answer, reply: { column: '', value: '' } } : answer
}
