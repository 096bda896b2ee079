import { onPage } from '../../../../kit/window.ts'
import type { ActionInfoBean } from '../../../../wire/details/ActionInfoBean.ts'
import type { LinkActionInfoBean } from '../../../../wire/details/LinkActionInfoBean.ts'
import { downloadPath } from '../../../../wire/records/summary.ts'
import { currentPage } from '../../../core/frame/pages.ts'
import { ZynAlert } from '../../../core/frame/ZynAlert.ts'
import { serverPage } from '../../../core/requests/address.ts'
import { followLink } from '../../../feeds/actions/followLink.ts'
import { ZynLinkContainer } from '../../../feeds/list/ZynLinkContainer.ts'
import { text as list } from '../../../feeds/texts.ts'
import { performAction } from '../../../objects/actions/performAction.ts'
import { keyFieldNames } from '../../../objects/record/keyInfo.ts'
import type { Finished } from './Finished.ts'
import { performOfflineAction } from './performOfflineAction.ts'

/** The values of its key fields, each followed by ":". */
const keysOf = ({ booked }: Finished): string => (booked ? booked.key.replace(/:?$/, ':') : '')

function runAction(finished: Finished, action: ActionInfoBean): ReturnType<typeof performAction> {
  const { entry, details } = finished.editor
  return performAction(action, { object: entry.object, keyNames: keyFieldNames(details), keys: keysOf(finished) })
}

/** Opens the record, or a new one, over the page that this one was opened from. */
export async function performSummaryAction(finished: Finished, action: ActionInfoBean): Promise<void> {
  finished.editor.leave()
  await runAction(finished, action)
}

/** Has the server do something with the record. While it refuses, the summary stays: there may be something else to do. */
export async function performServiceAction(finished: Finished, action: ActionInfoBean): Promise<void> {
  const { editor } = finished
  const isDelete = action.title.trim() === 'Delete'
  const answer = await runAction(finished, action)
  if (answer.kind === 'refused') return ZynAlert.showAlert(answer.message, action.title)
  if (answer.kind === 'failed') return ZynAlert.showAlert(`${answer.message}\n\n${list.maybeDone}`, action.title)
  if (answer.kind !== 'reply') return
  const isSeen = isDelete || Boolean(answer.reply?.column)
  if (isDelete && editor.entry.offline) await performOfflineAction(editor)
  editor.leave()
  if (!isSeen || !(currentPage() instanceof ZynLinkContainer)) await ZynAlert.showAlert(list.actionDone, action.title)
}

export async function performLinkAction(finished: Finished, link: LinkActionInfoBean): Promise<void> {
  const { editor } = finished
  editor.leave()
  const page = currentPage()
  if (page) await followLink({ object: editor.entry.object.name, page }, link, [{ key: keysOf(finished) }])
}

/** The record as a file. */
export function download(finished: Finished, action: ActionInfoBean): void {
  const { editor } = finished
  const path = downloadPath({ object: editor.entry.object.name, keys: keysOf(finished), action })
  editor.leave()
  onPage<(address: string) => void>('inAppBrow')?.(serverPage(path) ?? '')
}
