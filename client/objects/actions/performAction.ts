import { checkNull } from '../../../kit/checkNull.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { isNo, isYes } from '../../../wire/flags.ts'
import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'
import { currentPage } from '../../core/frame/pages.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { canOpen, type MenuEntry, openScreen, type Screens } from '../../core/screens.ts'
import { callServiceHandler } from './serviceHandlers.ts'

/** The record that an action is for; without keys it is for none, such as adding one. */
export interface ActedRecord {
  object: MenuEntry
  /** Names and values of its key fields, each followed by ":". */
  keyNames: string
  keys: string
}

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

/** What can't be run isn't offered. Handler "4" has the user fill in a part of an open form first. */
export function canPerform(action: ActionInfoBean): boolean {
  const handler = handlerOf(action)
  return isEnabled(action) && (handler ? handler !== '4' : editorMode(action) !== undefined && canOpen('editor'))
}

/** Whether the user is asked before it runs. */
export const asksFirst = ({ confirmationReq, showConfirm }: ActionInfoBean): boolean => isYes(confirmationReq) || isYes(showConfirm)

/** One action for one record: in an editor, or on the server. Whoever asked tells the user how it ended. */
export async function performAction(
  action: ActionInfoBean,
  { object, keyNames, keys }: ActedRecord,
  busy = action.title,
): Promise<Answer<ChangedColumn | undefined> | { kind: 'opened' }> {
  const mode = editorMode(action)
  if (!mode) return callServiceHandler({ object: object.name, action, handler: handlerOf(action), keyNames, keys }, { busy })
  await openScreen('editor', { object, mode, keys }, currentPage())
  return { kind: 'opened' }
}
