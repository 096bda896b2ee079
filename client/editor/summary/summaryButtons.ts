import { isOnline } from '../../../bridges/phone/network.ts'
import { shared } from '../../../kit/shared.ts'
import type { ActionInfoBean } from '../../../wire/ActionInfoBean.ts'
import { ZynAlert } from '../../core/ZynAlert.ts'
import { canFollow } from '../../feeds/followLink.ts'
import { text as list } from '../../feeds/texts.ts'
import { getActionImg, setIconLabel } from '../../objects/linkIcons.ts'
import { isOfflineObject } from '../../objects/offlineObjects.ts'
import { asksFirst, isEnabled } from '../../objects/performAction.ts'
import { startAnew } from '../openTransaction.ts'
import type { Finished } from './Finished.ts'
import { download, performLinkAction, performServiceAction, performSummaryAction } from './summaryActions.ts'

export interface SummaryButton {
  title: string
  icon: Node
  /** One at a time, however often it is pressed. */
  run(): Promise<void>
}

type Run = (finished: Finished, action: ActionInfoBean) => unknown

/** By the letter of an action of the client's own. */
const ownActions: Record<string, Run> = { A: performSummaryAction, E: performSummaryAction, N: ({ editor }) => startAnew(editor) }
/** By the service handler of an action of the server. */
const serviceActions: Record<string, Run> = { 1: download, 2: performServiceAction, 3: performServiceAction, 6: performServiceAction }

const largestCount = 5

const runOf = ({ actionType, id, serviceHandler }: ActionInfoBean): Run | undefined =>
  ({ S: ownActions[id.trim()], U: serviceActions[serviceHandler.trim()] })[actionType.trim()]

/** What the object offers once a record is booked: they belong to a form after its last. Actions come first. */
export function setSummaryAction(finished: Finished): SummaryButton[] {
  const { details, entry } = finished.editor
  const object = entry.object.name
  const form = details.forms.length + 1
  const press = shared(async (run: () => unknown) => void (await run()))
  const actions = details.getActionInfoBeans(form).flatMap((action): SummaryButton[] => {
    const run = runOf(action)
    if (!run || !isEnabled(action)) return []
    const step = async (): Promise<unknown> => (await mayRun(finished, action)) && run(finished, action)
    return [{ title: action.title.trim(), icon: getActionImg(action, object), run: () => press(step) }]
  })
  const links = details.getLinkActionInfoBeans(form).filter(canFollow)
  const ways = links.map((link): SummaryButton => {
    const run = (): Promise<void> => press(() => performLinkAction(finished, link))
    return { title: link.title.trim(), icon: setIconLabel(link, object), run }
  })
  return [...actions, ...ways].slice(0, largestCount)
}

/** What speaks against an action: an error ends it, even a deletion; a warning may be confirmed. */
async function mayRun({ editor, booked }: Finished, action: ActionInfoBean): Promise<boolean> {
  const isOnServer = action.actionType.trim() === 'U' && !(action.title.trim() === 'Delete' && isOfflineObject(editor.entry.object.name))
  if (isOnServer && !isOnline()) {
    await ZynAlert.showAlert(list.networkRequired)
    return false
  }
  return !asksFirst(action) || ZynAlert.confirm(`${action.title}?\n${booked.key}`, `${list.yes} ${action.title}`, list.goBack)
}
