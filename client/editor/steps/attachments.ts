import { onPage } from '../../../kit/window.ts'
import { openAttachments } from '../../collab/openAttachments.ts'
import { session } from '../../core/session.ts'
import type { Editor } from '../Editor.ts'

type Draw = (request: Record<string, unknown>) => HTMLElement | undefined
const findPlugin = (): Draw | undefined => onPage<Draw>('getAttachmentsPluginUI')

/** A transaction has attachments once it is on the server, and they can be seen where the page has the plugin for them. */
export const hasAttachments = ({ objectType, keys }: Editor): boolean => objectType === 'T' && keys !== '' && findPlugin() !== undefined

/** The attachments of the open record, over its page. */
export function sidePnlAttachment({ entry, details, keys, left }: Editor): void {
  const record = keys.replace(/:$/, '')
  const view = findPlugin()?.({
    ...{ OBJ_NAME: entry.object.name, REF_SER: details.object.refSeries, REF_ID: record },
    ...{ HOST_URL: session.server.hostUrl, IS_HOSTED_MODE: true, LAYOUT: 'T' },
  })
  if (view) openAttachments(record, view, left)
}
