import paperclip from 'lucide-static/icons/paperclip.svg?raw'
import { icon } from '../../kit/icon.ts'
import { onPage } from '../../kit/window.ts'
import { session } from '../core/session.ts'
import type { Acted } from '../objects/actions/Acted.ts'
import type { RecordOption } from '../objects/actions/recordOptions.ts'
import { openAttachments } from './openAttachments.ts'
import { text } from './texts.ts'

type Draw = (request: Record<string, unknown>) => HTMLElement | undefined
const findPlugin = (): Draw | undefined => onPage<Draw>('getAttachmentsPluginUI')

/** The attachments of the open record, over its page. */
function sidePnlAttachment({ details, records, from }: Acted): void {
  const record = (records[0]?.key ?? '').replace(/:$/, '')
  const view = findPlugin()?.({
    ...{ OBJ_NAME: details.name, REF_SER: details.object.refSeries, REF_ID: record },
    ...{ HOST_URL: session.server.hostUrl, IS_HOSTED_MODE: true, LAYOUT: 'T' },
  })
  if (view) openAttachments(record, view, from()?.left)
}

/** An open transaction has attachments once it is on the server, and they can be seen where the page has the plugin for them. */
export const attachmentsOption = (acted: Acted): RecordOption | undefined =>
  acted.mode && acted.entry.type === 'T' && acted.records[0]?.key && findPlugin()
    ? { title: text.attachments, icon: () => icon(paperclip), forSeveral: false, isGrave: false, run: () => sidePnlAttachment(acted) }
    : undefined
