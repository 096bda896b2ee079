import { endingWith } from '../../../kit/endingWith.ts'
import { logged } from '../../../kit/log.ts'
import { ZynLoadingPanel } from '../../core/frame/popups/ZynLoadingPanel.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { pageUploadList } from '../files/pageUploadList.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { uploaded } from '../queue/queue.ts'
import { text } from '../texts.ts'
import { isServerThere } from './isServerThere.ts'
import { keepTurn } from './takeTurn.ts'

interface AttachmentManner {
  hideBusy?: boolean
  /** The user may leave the rest for the next run. */
  withSyncLater?: boolean
  /** Sends files again that the server has refused before. */
  again?: boolean
  /** Aborted when the owner of the files leaves. */
  until?: AbortSignal
  /** Asked before each file: a transaction that was finished meanwhile goes first, and the next run sends the rest. */
  givesWay?(): boolean
}

/** `silent`: nobody has answered. `failed`: files are left that wait for something else, such as a look of their user. */
export type AttachmentsEnd = 'done' | 'CANCEL' | 'silent' | 'failed'

/** Takes files off the lists of what is to be uploaded. False: the phone couldn't note it. */
export async function forgetAttachments(localIds: readonly string[]): Promise<boolean> {
  if (!(await offlineStore.change((queue) => uploaded(queue, localIds)))) return false
  // Files of no record stand on this list only.
  pageUploadList.takeOff(localIds)
  return true
}

/** Uploads cached files by their ids, and takes those that have arrived off the lists of what is to be uploaded. */
export async function syncAttachment(
  localIds: readonly string[],
  { hideBusy = false, withSyncLater = false, again, until, givesWay }: AttachmentManner = {},
): Promise<AttachmentsEnd> {
  if (!localIds.length) return 'done'
  const later = endingWith(until)
  const panel = hideBusy ? undefined : ZynLoadingPanel.getInstance('M')
  panel?.clearWidgets()
  panel?.setLoading(true)
  panel?.setMessage(text.sendingAttachments)
  if (withSyncLater) panel?.addWidget(syncLaterButton(later))
  const end = await logged('ZynSync', 'syncAttachment', async (): Promise<AttachmentsEnd> => {
    const mayGoOn = async (isMoving: boolean): Promise<boolean> => (await keepTurn(isMoving)) && !givesWay?.()
    const { settled, isSilent } = await ContentCache.sync(localIds, { until: later.signal, again, mayGoOn, isServerThere })
    if (!(await forgetAttachments(settled))) return 'failed'
    if (settled.length === localIds.length) return 'done'
    if (later.signal.aborted) return 'CANCEL'
    return isSilent ? 'silent' : 'failed'
  })
  panel?.setLoading(false)
  panel?.clearWidgets()
  return end ?? 'failed'
}

function syncLaterButton(later: AbortController): HTMLButtonElement {
  const button = Object.assign(document.createElement('button'), {
    type: 'button',
    className: 'loadingOpt button',
    textContent: text.syncLater,
  })
  button.addEventListener('click', () => later.abort())
  return button
}
