/*
 * Builds the article element of a post: poster, time, text, documents and the row of actions.
 * drawPost puts the parts together and leaves out those that a post's state forbids. Costly parts
 * wait: the documents' view and the reactions are started by whenNear, when the post comes near.
 * Everything hangs on the signal until, which has to be aborted when the post is no longer needed,
 * as that disposes of the attachments plugin and ends the watching.
 */
import { html, render, type TemplateResult } from 'lit'
import forward from 'lucide-static/icons/forward.svg?raw'
import messageSquare from 'lucide-static/icons/message-square.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import type { Post, PostPlace } from '../../../wire/social/posts.ts'
import { hideToolTip, showToolTip } from '../../core/frame/popups/showToolTip.ts'
import { onPhone, session } from '../../core/session.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { AttachmentsPlugin } from '../documents/strip/AttachmentsPlugin.ts'
import { fetchAhead } from '../documents/viewer/openOnPhone.ts'
import { allGroups } from '../groups/knownGroups.ts'
import { ZynReactionPlugin } from '../reactions/ZynReactionPlugin.ts'
import { text } from '../texts.ts'
import { openComments, openSharing } from './aboutPost.ts'
import { dayAndTime } from './dayAndTime.ts'

/** Where a post is drawn. */
interface PostManner {
  place: PostPlace
  /** Only told of by a message: nothing can be done with it until the whole post has come. */
  isAnnounced?: boolean
  /** Somebody has to approve it first. */
  waits?: boolean
  /**
   * Without it the post gets no delete button, whatever its own rights say.
   */
  remove?(): void
  until: AbortSignal
}

/** The documents of a post, which lie with the post and its group. */
export function viewAttachmentPanel(
  { id, documents }: Pick<Post, 'id' | 'documents'>,
  { group }: PostPlace,
  until: AbortSignal,
): HTMLElement {
  // Returned empty at once and filled later by show, so a long feed doesn't build every strip in
  // advance.
  const strip = Object.assign(document.createElement('div'), { className: 'viewAttachment' })
  // Undefined for a place that isn't among the known groups; then nothing is fetched ahead.
  const autoDownload = allGroups().find((one) => one.id === group)?.autoDownload
  const plugin = new AttachmentsPlugin(mainEdition)
  // The reference joins both ids: post P1 in group G17 becomes "P1~G17".
  plugin.init({
    OBJ_NAME: 'colab_post_client',
    REF_SERIES: 'COLPST',
    REF_ID: `${id}~${group}`,
    HOST_URL: session.server.hostUrl,
    IS_HOSTED_MODE: session.hostedMode,
    LAYOUT: 'THUMBNAIL',
    PLUGIN_MODE: 'MANUAL',
    DOC_TYPE: 'Attachments',
    MAX_WIDTH: '100%',
    SWIPE_NAVIGATION: true,
    USER_ID: session.user.userID,
    AUTO_DOWNLOAD: autoDownload,
  })
  const show = (): void => {
    // A second call finds the strip filled and neither adds the view again nor fetches twice.
    if (strip.childElementCount) return
    strip.append(plugin.getViewUI())
    if (autoDownload === 'Y' && onPhone()) void fetchAhead(plugin, documents, until)
  }
  whenNear(strip, show, until)
  // Registered when the strip is made, so the plugin is disposed of even if the post never came
  // near.
  until.addEventListener('abort', () => plugin.dispose(), { once: true })
  return strip
}

/** What can be done with a post. Its reactions are asked for when it comes near. */
function drawFooter(about: Post, place: PostPlace, post: HTMLElement, until: AbortSignal): TemplateResult {
  const { id } = about
  const reaction = new ZynReactionPlugin(mainEdition, { post: id, user: session.user.userID, server: session.server.hostUrl, until })
  // Ends the watching at whichever comes first, the post being near or until being aborted. The
  // listener on until is bound to the same signal, so it goes as well and doesn't pile up on a
  // signal that outlives many posts.
  const seen = new AbortController()
  until.addEventListener('abort', () => seen.abort(), { once: true, signal: seen.signal })
  whenNear(
    post,
    () => {
      // Before the load, so that scrolling past again doesn't ask a second time.
      seen.abort()
      void reaction.load()
    },
    seen.signal,
  )
  return html`<footer>${reaction.button}
    <button type="button" class="button" @click=${() => openComments(about, until)}>${icon(messageSquare)}${text.comments}</button>
    <button type="button" class="button" @click=${() => openSharing(about, place, until)}>${icon(forward)}${text.share}</button>${reaction.counts}</footer>`
}

/** His picture; a mouse that rests on it is told who he is. */
function drawPoster(code: string, name: string, until: AbortSignal): HTMLElement {
  const mark = mainEdition.drawPerson(code, name)
  mark.addEventListener('pointerenter', ({ pointerType }) => {
    // A finger also enters, but it can't rest on the picture, so it gets no tooltip.
    if (pointerType !== 'mouse') return
    // Built anew at each entering; a poster without a name is shown by his code.
    const about = Object.assign(document.createElement('div'), { className: 'posterDescrPanel' })
    render(html`${mainEdition.drawPerson(code, name)}<span><strong>${name || code}</strong><small>${code}</small></span>`, about)
    showToolTip(mark, about, until)
  })
  mark.addEventListener('pointerleave', hideToolTip)
  return mark
}

/** Who has written, when, what, with his documents; below it what can be done with the post. */
export function drawPost(post: Post, { place, isAnnounced, waits, remove, until }: PostManner): HTMLElement {
  const { owner, ownerName, message, date, documents, isDisabled, mayDelete } = post
  const element = Object.assign(document.createElement('article'), { className: 'post PanelLabel postFeed-border' })
  if (isDisabled) element.ariaDisabled = 'true'
  // Four conditions: the caller offers removal, the server's post allows it, and the post is
  // neither taken back already nor merely announced.
  const canDelete = remove && mayDelete && !isDisabled && !isAnnounced
  // The article is handed to drawFooter while still empty, since the footer needs it as the
  // element whose nearness starts the reactions. A disabled post keeps its documents but loses its
  // actions; an announced one has neither.
  render(
    html`<div class="row">${drawPoster(owner, ownerName, until)}<span><strong>${ownerName || owner}</strong><small>${dayAndTime(date)}${waits ? html` · <em>${text.pending}</em>` : null}</small></span>${
      canDelete ? html`<button type="button" class="button" aria-label=${text.delete} @click=${remove}>${icon(trash)}</button>` : null
    }</div>
    <p>${message}</p>${documents.length && !isAnnounced ? viewAttachmentPanel(post, place, until) : null}
    ${isAnnounced || isDisabled ? null : drawFooter(post, place, element, until)}`,
    element,
  )
  return element
}
