/*
 * Shows the attachments plugin in a popup with a title and a close button. The record and the
 * session's server and user go into the plugin first, then the mode decides whether its view or
 * its edit interface is drawn. The plugin has to be disposed of with the popup, whether the user
 * dismisses it or the page below is left.
 */
import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../kit/icon.ts'
import { openPopup } from '../../kit/popups/popup.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'
import { currentPage } from '../core/frame/pages.ts'
import { session } from '../core/session.ts'
import { mainEdition } from './documents/mainEdition/mainEdition.ts'
import { AttachmentsPlugin } from './documents/strip/AttachmentsPlugin.ts'
import { text } from './texts.ts'

/** The documents of a record, over the open page. `mode`: "V" or nothing to look at them, anything else to change them, too. */
export function showAttachmentsPopup(objectName: string, refSeries: string, refId: string, mode?: string): void {
  // Undefined when no page is open; the popup then ends only by being dismissed.
  const until = currentPage()?.left
  const plugin = new AttachmentsPlugin(mainEdition)
  plugin.isSheet = true
  plugin.init({
    OBJ_NAME: objectName,
    REF_SERIES: refSeries,
    REF_ID: refId,
    HOST_URL: session.server.hostUrl,
    USER_ID: session.user.userID,
    // The record itself says which types of documents it takes.
    IS_HOSTED_MODE: session.hostedMode,
    LAYOUT: 'THUMBNAIL',
    PLUGIN_MODE: 'AUTO',
    CONTENT_TYPE: ['IMAGE', 'PDF'],
  })
  // Case and spaces don't matter: "v", undefined and "null" all lead to viewing, while "E" leads
  // to editing.
  const isViewed = ['', 'V'].includes(checkNull(mode).trim().toUpperCase())
  const title = `${text.attachments} : ${refId.trim()}`
  const sheet = Object.assign(document.createElement('div'), { className: 'sheet attachPopupWindow', role: 'dialog', ariaLabel: title })
  // Uses `close`, which is assigned further down; that works because dismiss runs only after the
  // popup is open.
  const dismiss = (): void => {
    close()
    plugin.dispose()
  }
  render(
    html`<div class="sheet-head">
      <h2 class="attachPopupTitle">${title}</h2>
      <button type="button" class="button popupCancelButton" aria-label=${text.close} @click=${dismiss}>${icon(x)}</button>
    </div>
    ${isViewed ? plugin.getViewUI() : plugin.getEditUI()}`,
    sheet,
  )
  const close = openPopup(sheet, { glass: 'bgGlass bgGlassAttachment', dismiss, outside: true, until })
  // Leaving the page doesn't call dismiss from here, so the plugin is disposed of separately.
  until?.addEventListener('abort', () => plugin.dispose(), { once: true })
}
