import { isOnline } from '../../../bridges/phone/network.ts'
import { shared } from '../../../kit/shared.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text } from '../texts.ts'
import { listRows } from '../titles/rowText.ts'
import type { Acted, ActedRecord } from './Acted.ts'
import { asksFirst, editorMode } from './performAction.ts'
import { type Follow, runAction } from './runAction.ts'

/** An action from the question before it to what is told after it. It runs once, however often it is pressed. */
export const performActionOnSelectedFeeds = shared(
  async <Of extends ActedRecord>(acted: Acted<Of>, action: ActionInfoBean, follow: Follow<Of>): Promise<void> => {
    const mode = editorMode(action)
    if (mode !== 'A' && !acted.records.length) return ZynAlert.showAlert(text.noRowSelected)
    if (!mode && !isOnline()) return ZynAlert.showAlert(text.networkRequired)
    if (await confirmAction(acted, action)) await runAction(acted, action, follow)
  },
)

/** Beside "Go back" a bare "Cancel" would be taken for the way out. What would change records out of sight never does so unasked. */
export async function confirmAction(acted: Acted, action: ActionInfoBean): Promise<boolean> {
  const { records, unseen } = acted
  const isGrave = asksFirst(action)
  if (!isGrave && (!unseen || editorMode(action))) return true
  const question = [`${action.title}?`, listRows(acted, records), unseen ? fillIn(text.outOfSight, unseen) : '']
  const ask = isGrave ? ZynAlert.confirmLoss : ZynAlert.confirm
  return ask(question.filter(Boolean).join('\n'), `${text.yes} ${action.title}`, text.goBack)
}
