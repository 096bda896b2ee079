/*
 * Draws the places from which files can be added: rows for each content type that the form allows,
 * then one for all of them together, then the library. A type can give one row or two, depending
 * on the settings. Nothing is kept here; each row just starts an action of the form.
 */
import { html, type TemplateResult } from 'lit'
import camera from 'lucide-static/icons/camera.svg?raw'
import filePlus from 'lucide-static/icons/file-plus.svg?raw'
import images from 'lucide-static/icons/images.svg?raw'
import library from 'lucide-static/icons/library.svg?raw'
import pen from 'lucide-static/icons/pencil-line.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { text } from '../../texts.ts'
import { type ContentType, labelOf } from '../contentTypes.ts'
import { typeIcon } from '../typeIcon.ts'
import type { AddForm } from './AddForm.ts'

/** From where the files come, kind by kind. */
export function drawSources(form: AddForm): TemplateResult {
  const { settings, edition, isOffline } = form.plugin
  const row = (name: string, drawing: Node, words: unknown, choose: () => unknown): TemplateResult =>
    html`<button type="button" class="row short attachmentOption contentFormatOption" id="ContntPlg_AttachWgt_${name}" @click=${choose}>
      ${drawing}<span>${words}</span></button>`

  const rowsFor = (type: ContentType): TemplateResult[] => {
    const drawing = type === 'ANY_TYPE' ? icon(filePlus) : typeIcon(type)
    const words = settings.isHosted ? html`${text.selectFile} <small>(${labelOf(type).toLowerCase()})</small>` : labelOf(type)
    // Has to come before the next case, which would otherwise send writing to the file chooser,
    // too.
    if (type === 'WRITE') return [row('write', icon(pen), labelOf(type), form.write)]
    // Hosted pages take pictures through the file chooser as well; only elsewhere does 'IMAGE'
    // split into camera and gallery. The row for any type passes on all types of the form, so it
    // takes no more than they allow.
    if (settings.isHosted || type !== 'IMAGE')
      return [row(type.toLowerCase(), drawing, words, () => form.choose('files', type === 'ANY_TYPE' ? form.contentTypes : [type]))]
    return [
      row('camera', icon(camera), text.camera, () => form.choose('camera', [type])),
      ...(settings.hidesGallery ? [] : [row('gallery', icon(images), text.gallery, () => form.choose('gallery', [type]))]),
    ]
  }

  const types = form.contentTypes.filter((type) => type !== 'ANY_TYPE')
  // With a single type the general row would only repeat it. Two types get it, and so does
  // 'ANY_TYPE', alone or beside one other.
  const hasAny = types.length !== 1 || form.contentTypes.includes('ANY_TYPE')
  // Where documents are added to the library itself, or wait for their record, nothing can be taken from there.
  const hasLibrary =
    edition.can.chooseFromLibrary && !isOffline && !settings.isProfileImage && !/^(DOC_CONTENT|BOTH)$/i.test(settings.linkOption)
  return html`<div class="sheet-head"><h2>${form.title}</h2>
      <button type="button" class="button cBackButton" aria-label=${text.close} @click=${form.back}>${icon(x)}</button></div>
    <div id="fileTypeAndListOptionsContainer" class="contentFormatContainer">${types.flatMap(rowsFor)}${hasAny ? rowsFor('ANY_TYPE') : null}</div>
    ${hasLibrary ? html`<button type="button" class="row short libraryIconContainer" @click=${form.openLibrary}>${icon(library)}<span>${text.library}</span></button>` : null}`
}
