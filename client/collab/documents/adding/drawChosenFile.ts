/*
 * Draws one chosen file with its preview, name and size, and below it the fields that the settings
 * ask for. What the user enters is written straight into the `ChosenFile`, so it outlasts every
 * redraw. The form holds the rest: `opened` knows whose options are unfolded, `selection` knows
 * the errors and the missing descriptions. Handlers ask for a redraw where the page wouldn't show
 * the change by itself.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import calendar from 'lucide-static/icons/calendar.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { sizeText } from '../../../../kit/texts/sizeText.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { shortDate } from '../../../fields/values/dateText.ts'
import { openPicker } from '../../../fields/widgets/openPicker.ts'
import { text } from '../../texts.ts'
import { contentTypeOf } from '../contentTypes.ts'
import type { AddForm } from './AddForm.ts'
import type { ChosenFile } from './ChosenFile.ts'

/** Nothing for a size that isn't known, or next to nothing. */
export const sizeOf = ({ size }: ChosenFile): string => sizeText(size).replace(/^0\s.*/, '')

/** A file, and what its user says about it. */
export function drawChosenFile(form: AddForm, file: ChosenFile): TemplateResult {
  const { settings } = form.plugin
  // Errors are kept by file object, so a file whose content was replaced starts without one.
  const error = form.selection.errorOf(file)
  return html`<div class="fields dropFilesFeed ${error ? 'refused' : ''}">
    <div class="row">
      ${error ? html`<span class="mark solid bad">${icon(circleAlert)}</span>` : drawMark(form, file)}
      <span class="fileInfo"><strong>${file.name}</strong><small>${sizeOf(file)}</small>
        ${error ? html`<small class="offlineFailedTrans" role="alert">${error}</small>` : null}</span>
      <button type="button" class="button cancelIcon deleteLblPnl" id="IMGID_${file.id}" aria-label="${text.remove}: ${file.name}"
        @click=${() => form.remove(file)}>${icon(x)}</button>
    </div>
    ${form.isDescribed ? drawDescription(form, file) : null}
    ${settings.asksExpiryDate || settings.asksDownload ? drawOptions(form, file) : null}
  </div>`
}

/**
 * Judged by the ending of the name alone; the content is not looked at.
 */
const isPicture = (form: AddForm, { name }: ChosenFile): boolean => contentTypeOf(form.plugin.edition, getFileExtension(name)) === 'IMAGE'

/** A picture of the phone opens large. */
const drawMark = (form: AddForm, file: ChosenFile): TemplateResult | HTMLElement =>
  file.content && isPicture(form, file)
    ? html`<button type="button" class="enlarges" aria-label="${text.enlarge}: ${file.name}" @click=${() => form.enlarge(file)}>${form.pictures.of(file)}</button>`
    : form.pictures.of(file)

/**
 * Without `longest` the attribute is left out, and the length is not limited here.
 */
export function drawDescription(form: AddForm, file: ChosenFile, longest?: number): TemplateResult {
  const { id } = file
  const { description, descriptionHint } = form.plugin.settings
  // The set dates from the last search for missing descriptions, the text is of now. So the
  // complaint goes with the first letter typed and is back when the field is emptied, without
  // another search.
  const isMissing = form.selection.undescribed.has(file) && !file.description.trim()
  const type = ({ target }: Event): void => {
    file.description = (target as HTMLTextAreaElement).value
    // Only a file that was complained about can change its looks while typing; otherwise the text
    // area already shows what was typed.
    if (form.selection.undescribed.has(file)) form.redraw()
  }
  // Typing mostly happens without a redraw, so `live` compares with what the text area really
  // holds, not with what was drawn last.
  return html`<div class="field msgTextBxPnl ${description === 'required' ? 'required' : ''} ${isMissing ? 'error' : ''}">
    <textarea id="DESCR_${id}" data-id=${id} class="hideOutline comment-text-area" rows="1" placeholder=${descriptionHint || nothing} maxlength=${longest ?? nothing}
      aria-invalid=${isMissing || nothing} aria-describedby=${isMissing ? `DESCR_${id}_error` : nothing}
      .value=${live(file.description)} @input=${type}></textarea>
    <label for="DESCR_${id}">${text.description}</label>
    ${isMissing ? html`<p id="DESCR_${id}_error" role="alert">${isPicture(form, file) ? text.describePhoto : text.describeFile}</p>` : null}
  </div>`
}

function drawOptions(form: AddForm, file: ChosenFile): TemplateResult {
  const { asksExpiryDate, asksDownload } = form.plugin.settings
  // Kept by file object as well: a file that takes the place of another starts with its options
  // folded.
  const isOpen = form.opened.has(file)
  const toggle = (): void => {
    // `isOpen` is from the time of drawing. It stays right because the redraw below makes a new
    // handler with the new state.
    if (isOpen) form.opened.delete(file)
    else form.opened.add(file)
    form.redraw()
  }
  return html`<button type="button" class="field disclosure header" aria-expanded=${isOpen} @click=${toggle}>
      ${text.advancedOptions} ${icon(chevronDown)}</button>
    ${isOpen && asksExpiryDate ? drawExpiryDate(form, file) : null}
    ${isOpen && asksDownload ? drawDownload(file) : null}`
}

function drawExpiryDate(form: AddForm, file: ChosenFile): TemplateResult {
  const choose = (value: string): void => {
    // The input is read-only and gets its value from drawing alone, so without a redraw the chosen
    // date wouldn't appear.
    file.expiryDate = value
    form.redraw()
  }
  // The picker is given the whole field, which is the button's parent, so the button has to stay a
  // direct child of it.
  const open = ({ currentTarget }: Event): void =>
    openPicker((currentTarget as Element).parentElement!, shortDate(), { label: text.expiryDate, value: file.expiryDate, choose })
  return html`<div class="field">
    <input id="ExpiryDate_${file.id}" readonly tabindex="-1" .value=${file.expiryDate}>
    <label for="ExpiryDate_${file.id}">${text.expiryDate}</label>
    <button type="button" class="button whole" aria-label="${text.expiryDate}: ${text.chooseDate}" @click=${open}>${icon(calendar)}</button>
  </div>`
}

/**
 * The permission is a string: '2' is on, '0' is off, and any other value shows as off until the
 * switch is used. No redraw is needed, as the checkbox shows its own state.
 */
const drawDownload = (file: ChosenFile): TemplateResult => html`<div class="field">
  <label class="switch"><input id="AllowDownload_${file.id}" type="checkbox" role="switch" .checked=${file.mayDownload === '2'}
    @change=${({ target }: Event) => {
      file.mayDownload = (target as HTMLInputElement).checked ? '2' : '0'
    }}><span class="slider round"></span></label>
  <label for="AllowDownload_${file.id}">${text.allowDownload}</label>
</div>`
