/*
 * Draws how far the sending of the files has come, in total and file by file. All of it is read
 * from `form.sending` at the moment of drawing, so progress shows only when the form is drawn
 * again. A file has arrived, is on its way, or waits, and its row differs accordingly.
 */
import { html, type TemplateResult } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { words } from '../../../../kit/popups/busy.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { text } from '../../texts.ts'
import type { AddForm } from './AddForm.ts'
import type { ChosenFile } from './ChosenFile.ts'
import { sizeOf } from './drawChosenFile.ts'

/** From here on only the server is still at work. */
const almostAll = 99

/** How the files fare on their way to the server. */
export function drawUpload(form: AddForm): TemplateResult {
  // Must be drawn only while `sending` is set; without it this line throws.
  const { files, arrived, now, percent, goOn } = form.sending!
  const uploading = form.plugin.settings.isProfileImage ? text.uploadingPicture : fillIn(text.uploading, now?.name ?? '')
  // Counted from 1: the second of three files gives 2. While no file is on its way it stays at 1.
  const place = now ? files.indexOf(now) + 1 : 1
  // Two decimals at most: 33.3333 becomes 33.33.
  const rounded = Math.round(percent * 100) / 100
  // Arrival is tested first, so a file that has arrived but is still `now` gets the check, not the
  // spinner.
  const sign = (file: ChosenFile): TemplateResult | null =>
    arrived.has(file)
      ? html`<span class="mark good small" id="IMGID_${file.id}">${icon(check)}</span>`
      : file === now
        ? html`<span class="mark small"><span class="loadIcon"></span></span>`
        : null
  // The small line prefers the description. The size shows only for a file that has none and has
  // not arrived yet.
  const row = (file: ChosenFile): TemplateResult => html`<div class="row">
    ${form.pictures.of(file)}
    <span><strong>${file.name}</strong>
      <small>${arrived.has(file) ? html`<em class="good">${text.uploaded}</em>${file.description && ' · '}` : null}${file.description || (arrived.has(file) ? '' : sizeOf(file))}</small></span>
    ${sign(file)}
  </div>`
  // The status goes by the exact percentage: at 98.996 the amount reads 99 %, but the text still
  // speaks of uploading.
  return html`
    <div class="page-top"><div id="mainOptionsPanel" class="outerHeader contentPluginHeader"><div class="header three-columns">
      <span></span><h1 class="titleLabel contentPopupTitle" id="ContentPlugin_initUI_PopUpTitle">${form.title}</h1><span></span>
    </div></div>
    <div class="subheader"><div class="totals">
      <span role="status">${percent < almostAll ? uploading : text.organizing}
        <strong>${fillIn(text.countOf, place, files.length)}</strong></span>
      <span class="amount"><strong>${rounded} %</strong></span></div>
      <progress value=${rounded} max="100" aria-label=${text.uploadingNow}></progress></div></div>
    <div class="contents"><div class="list">${files.map(row)}</div></div>
    <div class="outerFooter"><div class="footer three-columns spaced"><span></span>
      ${
        goOn
          ? html`<button type="button" class="button" @click=${goOn}>${words.goOn}</button>`
          : html`<button type="button" class="button primary" aria-busy="true">${text.uploadingNow}</button>`
      }<span></span></div></div>`
}
