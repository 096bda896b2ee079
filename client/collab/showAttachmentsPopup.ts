import { checkNull } from '../../kit/checkNull.ts'
import { logged } from '../../kit/log.ts'
import { onPage } from '../../kit/window.ts'
import { currentPage } from '../core/frame/pages.ts'
import { session } from '../core/session.ts'
import { openAttachments } from './openAttachments.ts'

/** Shows the documents of a record, and takes new ones. */
export interface AttachmentsPlugin {
  init(metadata: Record<string, unknown>): void
  getViewUI(): Node
  getEditUI(): Node
  dispose(): void
}

/** The attachments of a record, over the open page. `mode`: "V" or nothing to look at them, anything else to edit them, too. */
export function showAttachmentsPopup(objectName: string, refSeries: string, refId: string, mode?: string): void {
  logged('ZynHomePage', 'showAttachmentsPopup', () => {
    const Plugin = onPage('zynplugin.plugins.AttachmentsPlugin') as (new () => AttachmentsPlugin) | undefined
    if (!Plugin) throw new Error('The page has no plugin for attachments.')
    const plugin = new Plugin()
    plugin.init({
      ...{ OBJ_NAME: objectName, REF_SERIES: refSeries, REF_ID: refId, HOST_URL: session.server.hostUrl },
      ...{ IS_HOSTED_MODE: session.hostedMode, LAYOUT: 'THUMBNAIL', PLUGIN_MODE: 'MANUAL', CONTENT_TYPE: ['IMAGE', 'PDF'] },
    })
    const isViewed = ['', 'V'].includes(checkNull(mode).trim().toUpperCase())
    openAttachments(refId, isViewed ? plugin.getViewUI() : plugin.getEditUI(), currentPage()?.left, () => plugin.dispose())
  })
}
