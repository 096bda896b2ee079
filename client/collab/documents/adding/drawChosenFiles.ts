import { html, type TemplateResult } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import check from 'lucide-static/icons/check.svg?raw'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { text } from '../../texts.ts'
import type { AddForm } from './AddForm.ts'
import { drawChosenFile } from './drawChosenFile.ts'

/** What was chosen, to be described and sent. */
export const drawChosenFiles = (form: AddForm): TemplateResult => html`
  <div class="page-top"><div id="mainOptionsPanel" class="outerHeader contentPluginHeader"><div class="header three-columns">
    <button type="button" class="button cBackButton icon-back" aria-label=${text.back} @click=${form.back}>${icon(chevronLeft)}</button>
    <h1 class="titleLabel contentPopupTitle" id="ContentPlugin_initUI_PopUpTitle">${form.title}</h1><span></span>
  </div></div></div>
  <div id="filePreviewPanel" class="contents filePreviewContainer fileAttachmentContent">
    ${form.selection.added ? html`<div class="banner good" role="status">${icon(check)}<span>${fillIn(text.filesAdded, form.selection.added)}</span></div>` : null}
    ${repeat(
      form.selection.files,
      ({ id }) => id,
      (file) => drawChosenFile(form, file),
    )}
    ${form.selection.files.length ? null : html`<p class="empty">${text.noFiles}</p>`}
  </div>
  <div class="outerFooter"><div class="footer three-columns spaced"><span></span>
    <button type="button" class="button primary doneButton icon-tick" id="ContentPlugin_initUI_Done" @click=${form.done}>${text.done}</button>
    <button type="button" class="button upright listViewOption" @click=${form.addMore}>${icon(plus)}<span>${text.add}</span></button>
  </div></div>`
