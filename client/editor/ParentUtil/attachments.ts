import { onPage } from '../../../kit/window.ts'
import { session } from '../../core/session.ts'
import { ZynPopupPanel } from '../../core/ZynPopupPanel.ts'
import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'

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
  if (!view) return
  const popup = new ZynPopupPanel(true)
  popup.element.classList.add('attachPopupWindow')
  const title = Object.assign(document.createElement('h2'), { id: 'attachPopupTitle', textContent: `${text.attachments} : ${record}` })
  for (const content of [title, view]) popup.addWidget(content)
  popup.show(left)
}
