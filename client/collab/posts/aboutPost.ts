/*
 * Opens the two sheets that belong to a post: its comments and its sharing. Each function makes a
 * fresh plugin, tells it by init which post and server it works for, and only then asks for its
 * interface, which openForm shows under the caller's signal. Only the comments have a draft to
 * guard, so they alone get their own sheet with a close button and a question before leaving.
 */
import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { leaveEntry } from '../../../kit/openEntries.ts'
import type { Post, PostPlace } from '../../../wire/social/posts.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { session } from '../../core/session.ts'
import { CommentsPlugin } from '../comments/CommentsPlugin.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { formEntries, leaveForm, openForm } from '../documents/openForm.ts'
import { me } from '../groups/rights.ts'
import { ZynSharePlugin } from '../sharing/ZynSharePlugin.ts'
import { text } from '../texts.ts'

/** What has been said about a post. */
export function openComments({ id }: Post, until: AbortSignal): void {
  const plugin = new CommentsPlugin(mainEdition)
  const { id: user, name } = me()
  plugin.init({
    OBJ_NAME: 'colab_post_client',
    REF_SERIES: 'COLPST',
    REF_ID: id,
    HOST_URL: session.server.hostUrl,
    USER_ID: user,
    USER_NAME: name,
  })
  const sheet = Object.assign(document.createElement('section'), { className: 'sheet lookup', role: 'dialog', ariaLabel: text.comments })
  // Ties the sheet to the plugin that holds its entry, before the sheet is opened.
  formEntries.set(sheet, plugin)
  // What is on its way is no draft any more: nobody can drop it.
  const mayLeave = (): Promise<boolean> =>
    plugin.isSending ? ZynAlert.confirmLoss(text.commentOnItsWay, text.leave, text.stay) : ZynAlert.mayDrop()
  // The close button and the cancel event share this one way out, so neither can go past the
  // question in mayLeave.
  const leave = (): Promise<void> => leaveEntry(plugin, mayLeave, () => leaveForm(sheet))
  sheet.addEventListener('cancel', (event) => {
    // Otherwise the sheet could close by itself while the user is still being asked.
    event.preventDefault()
    void leave()
  })
  render(
    html`<div class="sheet-head"><h2>${text.comments}</h2><button type="button" class="button" aria-label=${text.close} @click=${leave}>${icon(x)}</button></div>
      ${plugin.getAddUI()}`,
    sheet,
  )
  openForm(sheet, until)
}

/** Gives a post with its documents to others. */
export function openSharing({ id, message, documents }: Post, { group, isSpace }: PostPlace, until: AbortSignal): void {
  // The plugin gets the post's text and its documents reduced to id and name; the place tells it
  // from which group or space they come.
  const plugin = new ZynSharePlugin(mainEdition)
  plugin.init({
    POST_ID: id,
    POST_DESCR: message,
    GROUP_ID: group,
    MY_SPACE: isSpace ? 'MySpace' : '',
    HOST_URL: session.server.hostUrl,
    CONTENTS: documents.map((one) => ({ ID: one.id, NAME: one.name, docTypeAttach: 'Attachments' })),
  })
  openForm(plugin.getAddUI(), until)
}
