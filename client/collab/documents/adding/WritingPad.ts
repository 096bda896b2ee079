/*
 * Lets the user draw by hand on a canvas and hands the result over as a JPEG file. `load` has to
 * run before anything can be drawn: it fetches the drawing library on demand and ties it to the
 * canvas. Until then there is no pad, so `loss` is undefined and `#done` reports an empty choice.
 * The strokes that the pad remembers are what the canvas is drawn from again when its size
 * changes.
 */
import { html, type TemplateResult } from 'lit'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import eraser from 'lucide-static/icons/eraser.svg?raw'
import type SignaturePad from 'signature_pad'
import { icon } from '../../../../kit/icon.ts'
import { writeDate } from '../../../../kit/texts/dates.ts'
import { text } from '../../texts.ts'
import type { Chooser, ChooserManner } from './Chooser.ts'
import { foundFile } from './ChosenFile.ts'

/** Of the sheet, so that no stroke ends at its very edge. */
const margin = 4

/** A sheet to write and draw on by hand. What is on it becomes a picture. */
export class WritingPad implements Chooser {
  readonly styles = 'dialog-page'
  readonly #sheet = Object.assign(document.createElement('canvas'), { className: 'writing', ariaLabel: text.writeHere, role: 'img' })
  #pad?: SignaturePad

  constructor(
    private readonly title: string,
    private readonly manner: ChooserManner,
  ) {}

  async load(): Promise<void> {
    const { default: Pad } = await import('signature_pad')
    // The chooser may have been closed during the import. An abort that has already happened fires
    // no event, so what is set up below would never be taken down.
    if (this.manner.until.aborted) return
    // The colours come from the style sheets, so the canvas has to be in the page by now: a
    // detached element has no computed style.
    const { color, backgroundColor } = getComputedStyle(this.#sheet)
    this.#pad = new Pad(this.#sheet, { penColor: color, backgroundColor })
    const size = new ResizeObserver(() => this.#fit())
    // Observing reports once at the start, which gives the canvas its first real size.
    size.observe(this.#sheet)
    this.manner.until.addEventListener('abort', () => {
      size.disconnect()
      this.#pad?.off()
    })
  }

  get loss(): string | undefined {
    return this.#pad && !this.#pad.isEmpty() ? text.discardChanges : undefined
  }

  /** A canvas that changes its size is empty: on a phone that was turned, what is written is written again, smaller where there is less room. */
  #fit(): void {
    const { clientWidth, clientHeight } = this.#sheet
    // A hidden sheet has width 0, and scaling by 0 would press all strokes into one corner for
    // good.
    if (!clientWidth || !this.#pad) return
    const written = this.#pad.toData()
    const points = written.flatMap((stroke) => stroke.points)
    // With a width of 300 and a point at x = 596 the scale is 300 / (596 + 4) = 0.5, so the point
    // moves to 298. The 1 keeps strokes from growing, and stands alone when nothing is written.
    const scale = Math.min(1, ...points.flatMap(({ x, y }) => [clientWidth / (x + margin), clientHeight / (y + margin)]))
    for (const point of points) Object.assign(point, { x: point.x * scale, y: point.y * scale })
    Object.assign(this.#sheet, { width: clientWidth * devicePixelRatio, height: clientHeight * devicePixelRatio })
    // Setting the size has reset the transform. Points count in CSS pixels, the canvas in device
    // pixels.
    this.#sheet.getContext('2d')?.scale(devicePixelRatio, devicePixelRatio)
    this.#pad.fromData(written)
  }

  #done = (): void => {
    if (!this.loss) this.manner.chosen([])
    else
      this.#sheet.toBlob((picture) => {
        // The browser gives null when it can't make a picture; the drawing then stays on the
        // sheet.
        if (!picture) return
        const content = new File([picture], `${text.written} ${writeDate(new Date(), 'yyyyMMdd-HHmmss')}.jpeg`, { type: picture.type })
        this.manner.chosen([foundFile(content)])
      }, 'image/jpeg')
  }

  draw(): TemplateResult {
    return html`
      <div class="page-top"><div id="mainOptionsPanel" class="outerHeader contentPluginHeader"><div class="header three-columns">
        <button type="button" class="button cBackButton icon-back" aria-label=${text.back} @click=${this.manner.back}>${icon(chevronLeft)}</button>
        <h1 class="titleLabel contentPopupTitle" id="ContentPlugin_initUI_PopUpTitle">${this.title}</h1><span></span>
      </div></div></div>
      ${this.#sheet}
      <div class="outerFooter"><div class="footer three-columns spaced">
        <button type="button" class="button upright" @click=${() => this.#pad?.clear()}>${icon(eraser)}<span>${text.clear}</span></button>
        <button type="button" class="button primary doneButton icon-tick" @click=${this.#done}>${text.done}</button><span></span>
      </div></div>`
  }
}
