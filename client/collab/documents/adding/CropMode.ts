import type Cropper from 'cropperjs'
import { html, type TemplateResult } from 'lit'
import frame from 'lucide-static/icons/crop.svg?raw'
import move from 'lucide-static/icons/move.svg?raw'
import reset from 'lucide-static/icons/rotate-ccw.svg?raw'
import zoomIn from 'lucide-static/icons/zoom-in.svg?raw'
import zoomOut from 'lucide-static/icons/zoom-out.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { logged } from '../../../../kit/log.ts'
import { onPage } from '../../../../kit/window.ts'
import { text } from '../../texts.ts'
import { croppedFile } from './croppedFile.ts'

const mostSteps = 10
const step = 0.1

interface Manner {
  redraw(): void
  back(): void
  /** Nothing where the web view couldn't cut the picture: it stays as it was. */
  done(content: File | undefined): void
}

const options = { aspectRatio: 0, viewMode: 2, zoomOnWheel: false, zoomOnTouch: false, background: false } as const
type MakeCropper = new (image: HTMLImageElement, options: Cropper.Options) => Cropper

/**
 * To measure a picture, the cropper lays it into the page in full size, unseen. Phones would widen the page for it, and the frame would lie
 * outside the window. The rule is for the page's body, where the style sheets of pages of others don't reach.
 */
const measured = 'body > img[style*="max-width: none"] { position: fixed !important; }'

/** Cuts a picture to what matters. */
export class CropMode {
  /** The cropper draws in it, beside the picture. */
  readonly #place = Object.assign(document.createElement('div'), { className: 'cropper-place' })
  #cropper?: Cropper
  #zoomSteps = 0
  /** Whether a finger moves the picture, or draws a new frame. */
  #moves = false
  #hasEnded = false

  constructor(
    address: string,
    private readonly content: File,
    private readonly manner: Manner,
  ) {
    const rule = Object.assign(document.createElement('style'), { textContent: measured })
    this.#place.append(Object.assign(new Image(), { alt: '', src: address }), rule)
  }

  /** False where there is no cropper. */
  async begin(): Promise<boolean> {
    await logged('ContentPlugin', 'startCropMode', async () => {
      // A page may have its own.
      const Make = onPage<never>('Cropper') ?? (await import('cropperjs')).default
      const image = this.#place.querySelector('img')!
      if (!this.#hasEnded) this.#cropper = new (Make as unknown as MakeCropper)(image, { ...options, ready: this.manner.redraw })
    })
    return this.#hasEnded || this.#cropper !== undefined
  }

  end(): void {
    this.#hasEnded = true
    this.#cropper?.destroy()
    this.#cropper = undefined
  }

  #zoom(steps: 1 | -1): void {
    this.#zoomSteps += steps
    this.#cropper?.zoom(steps * step)
    this.manner.redraw()
  }

  #toggle = (): void => {
    this.#moves = !this.#moves
    this.#cropper?.setDragMode(this.#moves ? 'move' : 'crop')
    this.manner.redraw()
  }

  #reset = (): void => {
    this.#cropper?.reset()
    this.#cropper?.zoom(-step)
    this.#cropper?.setDragMode('crop')
    this.#zoomSteps = 0
    this.#moves = false
    this.manner.redraw()
  }

  #done = (): void => {
    const cropper = this.#cropper
    const cut = cropper && logged('Cropper', 'getCroppedImage', () => croppedFile(cropper, this.content))
    this.end()
    this.manner.done(cut)
  }

  draw(): TemplateResult {
    const tool = (words: string, drawing: string, press: () => void, { title = words, isOff = false, mode = '' } = {}): TemplateResult =>
      html`<button type="button" class="button upright" title=${title} mode=${mode} ?disabled=${isOff || !this.#cropper} @click=${press}>${icon(drawing)}<span>${words}</span></button>`
    return html`
      <header id="mainOptionsPanel" class="outerHeader contentPluginHeader"><div class="header three-columns">
        <span></span><h1 class="titleLabel contentPopupTitle" id="ContentPlugin_initUI_PopUpTitle">${text.crop}</h1><span></span>
      </div></header>
      <div class="pages"><div class="page-of">${this.#place}</div></div>
      <div class="cropper-tools" role="toolbar" aria-label=${text.crop}>
        ${
          this.#moves
            ? tool(text.frame, frame, this.#toggle, { title: 'Enable crop mode', mode: 'crop' })
            : tool(text.move, move, this.#toggle, { title: 'Enable move mode', mode: 'move' })
        }
        ${tool(text.zoomIn, zoomIn, () => this.#zoom(1), { isOff: this.#zoomSteps >= mostSteps })}
        ${tool(text.zoomOut, zoomOut, () => this.#zoom(-1), { isOff: this.#zoomSteps <= 0 })}
        ${tool(text.resetCrop, reset, this.#reset, { title: 'Reset cropper' })}
      </div>
      <footer class="outerFooter"><div class="footer three-columns spaced">
        <button type="button" class="button" title="Cancel cropping" @click=${this.manner.back}>${text.cancel}</button>
        <button type="button" class="button primary doneButton" title="Crop image" ?disabled=${!this.#cropper} @click=${this.#done}>${text.done}</button><span></span>
      </div></footer>`
  }
}
