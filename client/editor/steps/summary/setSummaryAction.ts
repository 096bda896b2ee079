import { isOnline } from '../../../../bridges/phone/network.ts'
import { shared } from '../../../../kit/shared.ts'
import type { ActionInfoBean } from '../../../../wire/details/ActionInfoBean.ts'
import type { LinkActionInfoBean } from '../../../../wire/details/LinkActionInfoBean.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { canFollow } from '../../../objects/actions/followLink.ts'
import { getActionImg, setIconLabel } from '../../../objects/actions/linkIcons.ts'
import { isEnabled } from '../../../objects/actions/performAction.ts'
import { confirmAction } from '../../../objects/actions/performActionOnSelectedFeeds.ts'
import { text as objects } from '../../../objects/texts.ts'
import { startAnew } from '../../place/openRecord.ts'
import type { Finished } from './Finished.ts'
import { deleteKept, openKept } from './keptActions.ts'
import { download, finishedRecord, performLinkAction, performSummaryAction } from './summaryActions.ts'

interface SummaryButton {
  title: string
  icon: Node
  /** One at a time, however often it is pressed. */
  run(): Promise<void>
}

type Run = (finished: Finished, action: ActionInfoBean) => unknown

/** By the letter of an action of the client's own. */
const ownActions: Record<string, Run> = { A: performSummaryAction, E: performSummaryAction, N: ({ editor }) => startAnew(editor) }
/** By the service handler of an action of the server. */
const serviceActions: Record<string, Run> = { 1: download, 2: performSummaryAction, 3: performSummaryAction, 6: performSummaryAction }

const largestCount = 5

const isOnServer = ({ actionType }: ActionInfoBean): boolean => actionType.trim() === 'U'

function runOf({ booked, editor }: Finished, action: ActionInfoBean): Run | undefined {
  const id = action.id.trim()
  // The server doesn't know yet what waits on this phone.
  if (!booked && id === 'E' && !isOnServer(action)) return openKept
  if (!booked && isOnServer(action)) return action.title.trim() === 'Delete' ? deleteKept : undefined
  // Who has corrected a waiting entry goes back to the list of those that wait.
  if (id === 'N' && editor.entry.stored) return undefined
  return { S: ownActions[id], U: serviceActions[action.serviceHandler.trim()] }[action.actionType.trim()]
}

/** What the object offers once a record is finished: actions first, then links. The server lists them under the number after the last form. */
export function setSummaryAction(finished: Finished): SummaryButton[] {
  const { details } = finished.editor
  const form = details.forms.length + 1
  const actions = details.getActionInfoBeans(form).flatMap((action) => drawSummaryActionButtons(finished, action) ?? [])
  const links = finished.booked ? details.getLinkActionInfoBeans(form).filter((link) => canFollow(link, details)) : []
  const buttons = [...actions, ...links.map((link) => drawSummaryLinkButtons(finished, link))].slice(0, largestCount)
  const press = shared((run: SummaryButton['run']) => run())
  return buttons.map((button) => ({ ...button, run: () => press(button.run) }))
}

function drawSummaryActionButtons(finished: Finished, action: ActionInfoBean): SummaryButton | undefined {
  const run = runOf(finished, action)
  if (!run || !isEnabled(action)) return undefined
  return {
    title: action.title.trim(),
    icon: getActionImg(action, finished.editor.entry.object.name),
    run: async () => void ((await showMessage(finished, action)) && (await run(finished, action))),
  }
}

const drawSummaryLinkButtons = (finished: Finished, link: LinkActionInfoBean): SummaryButton => ({
  title: link.title.trim(),
  icon: setIconLabel(link, finished.editor.entry.object.name),
  run: () => performLinkAction(finished, link),
})

/** Tells what speaks against an action: an error ends it, even a deletion; a warning may be confirmed. True: go on. */
async function showMessage(finished: Finished, action: ActionInfoBean): Promise<boolean> {
  if (!finished.booked) return true
  if (isOnServer(action) && !isOnline()) {
    await ZynAlert.showAlert(objects.networkRequired)
    return false
  }
  return confirmAction(finishedRecord(finished), action)
}
