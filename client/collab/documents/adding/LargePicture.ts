import { html, type TemplateResult } from 'lit'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import crop from 'lucide-static/icons/crop.svg?raw'
import noPicture from 'lucide-static/icons/image-off.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { restButtons } from '../../../../kit/restButtons.ts'
import { text } from '../../texts.ts'
import type { AddForm } from './AddForm.ts'
import type { Chooser, ChooserManner } from './Chooser.ts'
import type { ChosenFile } from './ChosenFile.ts'
import { CropMode } from './CropMode.ts'
import { drawDescription } from './drawChosenFile.ts'

/** Here it has to fit below the picture. */
const longestDescription = 60

/** A chosen picture, as large as the window: to be described, cut, or taken out. */
export class LargePicture implements Chooser {
  readonly styles: string
  readonly #image: HTMLImageElement
  /** The web view can't show it: it may go all the same. */
  #isBroken = false
  #crop?: CropMode

  constructor(
    private readonly form: AddForm,
    private readonly file: ChosenFile,
    private readonly manner: ChooserManner,
  ) {
    this.styles = form.plugin.settings.isHosted ? 'viewer minimized' : 'viewer'
    const address = URL.createObjectURL(file.content!)
    this.#image = Object.assign(new Image(), { alt: file.name, src: address })
    this.#image.addEventListener('error', () => {
      this.#isBroken = true
      manner.redraw()
    })
    manner.until.addEventListener('abort', () => {
      this.#crop?.end()
      URL.revokeObjectURL(address)
    })
  }

  async load(): Promise<void> {}

  /** Out of the crop mode, which leaves the picture as it was. */
  stepBack(): boolean {
    if (!this.#crop) return false
    this.#crop.end()
    this.#turnTo()
    return true
  }

  #turnTo(crop?: CropMode): void {
    this.#crop = crop
    this.manner.redraw()
    restButtons(document.body)
  }

  #startCropMode = async (): Promise<void> => {
    const crop = new CropMode(this.#image.src, this.file.content!, {
      redraw: this.manner.redraw,
      back: this.manner.back,
      done: (content) => {
        if (content) this.form.selection.replace(this.file, content)
        this.manner.chosen([])
      },
    })
    this.#turnTo(crop)
    if (!(await crop.begin()) && this.#crop === crop) {
      this.stepBack()
      await this.form.plugin.edition.say(text.notLoaded)
    }
  }

  #remove = (): void => {
    this.form.selection.remove(this.file)
    this.manner.chosen([])
  }

  /** As in the list, all that is chosen goes. */
  #done = (): void => {
    this.manner.chosen([])
    void this.form.done()
  }

  draw(): TemplateResult {
    if (this.#crop) return this.#crop.draw()
    const { form, file } = this
    const { edition } = form.plugin
    return html`
      <header id="mainOptionsPanel" class="outerHeader contentPluginHeader"><div class="header three-columns">
        <button type="button" class="button cBackButton icon-back" aria-label=${text.back} @click=${this.manner.back}>${icon(chevronLeft)}</button>
        <h1 class="titleLabel contentPopupTitle" id="ContentPlugin_initUI_PopUpTitle">${file.name}</h1>
        <button type="button" class="button deleteLblPnl" aria-label="${text.remove}: ${file.name}" @click=${this.#remove}>${icon(trash)}</button>
      </div></header>
      <div id="filePreviewPanel" class="pages"><div class="page-of">${this.#isBroken ? html`<div class="htmlFileName"><span class="mark">${icon(noPicture)}</span><span>${text.noPicture}</span></div>` : this.#image}</div></div>
      ${form.isDescribed ? html`<div class="fields said" id="refDescriptionPanel">${drawDescription(form, file, longestDescription)}</div>` : null}
      <footer class="outerFooter"><div class="footer three-columns spaced">
        ${edition.can.crop && !this.#isBroken ? html`<button type="button" class="button upright" @click=${this.#startCropMode}>${icon(crop)}<span>${text.crop}</span></button>` : html`<span></span>`}
        <button type="button" class="button primary doneButton icon-tick" @click=${this.#done}>${text.done}</button><span></span>
      </div></footer>`
  }
}
