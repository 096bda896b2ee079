import { keyValueStore } from '../../kit/keyValueStore.ts'
import { readList } from '../../kit/lists.ts'
import { logged } from '../../kit/log.ts'
import { ZynLoadingPanel } from '../core/ZynLoadingPanel.ts'
import { ContentCache } from '../device/caches/ContentCache.ts'
import { offlineStore } from './offlineStore.ts'
import { uploaded } from './queue.ts'
import { text } from './texts.ts'

export interface AttachmentManner {
  hideBusy?: boolean
  /** The user may leave the rest for the next run. */
  withSyncLater?: boolean
}

/** `failed`: what hasn't arrived waits for the next run. */
export type AttachmentsEnd = 'done' | 'CANCEL' | 'failed'

/** Ids that page scripts and others have put there themselves. */
function forget(localIds: readonly string[]): void {
  const key = 'ATTACH_CACHING_IDS'
  const left = readList(keyValueStore.get(key)).filter((id) => !localIds.includes(id))
  keyValueStore.set(key, left.join(','))
}

/** Uploads cached files by their ids, and takes those that have arrived off the lists of what is to be uploaded. */
export async function syncAttachment(
  localIds: readonly string[],
  { hideBusy = false, withSyncLater = false }: AttachmentManner = {},
): Promise<AttachmentsEnd> {
  if (!localIds.length) return 'done'
  const later = new AbortController()
  const panel = hideBusy ? undefined : ZynLoadingPanel.getInstance('M')
  panel?.clearWidgets()
  panel?.setLoading(true)
  panel?.setMessage(text.sendingAttachments)
  if (withSyncLater) panel?.addWidget(syncLaterButton(later))
  const end = await logged('ZynSync', 'syncAttachment', async (): Promise<AttachmentsEnd> => {
    const settled = await ContentCache.sync(localIds, later.signal)
    if (!(await offlineStore.change((queue) => uploaded(queue, settled)))) return 'failed'
    forget(settled)
    if (settled.length === localIds.length) return 'done'
    return later.signal.aborted ? 'CANCEL' : 'failed'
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
