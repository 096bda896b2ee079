import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { logged } from '../../../kit/log.ts'
import { initialsOf } from '../../../kit/popups/showPicture.ts'
import { onPage } from '../../../kit/window.ts'
import { within } from '../../../kit/within.ts'
import { HostElement, input } from '../HostElement.ts'
import { getHostURL } from '../serverAddress.ts'

type RequestImages = (record: Record<string, unknown>, take: (images: HTMLElement[]) => void, failed: (reason: unknown) => void) => void

/** A page may have the function and never answer. */
const longestWait = 30_000

/** The picture or the icon of a business record; its initials where it has none. */
@customElement('qv-image')
export class QVImageComponent extends HostElement {
  @input('refId') refId = ''
  @input('refSer') refSer = ''
  @input('object') object = ''
  /** "Image", "Icon", or nothing until it is known which of them the record has. */
  @input('attachType') attachType = ''
  @input('enterprise') enterprise = ''
  @input('isSingleImage', { type: Boolean }) isSingleImage = false
  /** As style sheets write it; a number stands for pixels. */
  @input('height') height: string | number = ''
  @input('width') width: string | number = ''
  @input('isThumbnail', { type: Boolean }) isThumbnail = false
  @input('isSmallIcon', { type: Boolean }) isSmallIcon = false

  /** Nothing while they are on their way. */
  private pictures?: readonly Node[]
  private asked = ''
  private filled: Element | null = null

  /** What holds the pictures. */
  private get targetDiv(): Element | null {
    return this.querySelector('[targetattachimage]')
  }

  protected override updated(_: PropertyValues<this>): void {
    this.style.height = size(this.height)
    this.style.width = size(this.width)
    const { refId, refSer, object, enterprise } = this
    const record = JSON.stringify([refId, refSer, object, enterprise])
    if (record !== this.asked) {
      this.asked = record
      void this.load(record)
    }
    this.fill()
  }

  private fill(): void {
    const { targetDiv, pictures } = this
    if (!targetDiv || !pictures || targetDiv === this.filled) return
    this.filled = targetDiv
    targetDiv.replaceChildren(...(pictures.length ? pictures : [initialsOf(this.refId)]))
  }

  private async load(record: string): Promise<void> {
    this.pictures = undefined
    const found = await logged('QVImageComponent', 'load', () => within(longestWait, this.request()))
    if (record !== this.asked) return
    this.pictures = found ?? []
    this.filled = null
    this.attachType ||= 'Image'
    this.fill()
  }

  private request(): Promise<HTMLElement[]> {
    const ask = onPage<RequestImages>('zynplugin.misc.requestImageArray')
    if (!ask) return Promise.resolve([])
    const record = {
      OBJ_NAME: this.object,
      REF_SERIES: this.refSer,
      REF_ID: this.refId,
      ENTERPRISE: this.enterprise,
      HOST_URL: getHostURL(),
      IS_HOSTED_MODE: !getHostURL(),
      ENABLE_SINGLE_IMAGE: this.isSingleImage,
      // `attachType` only says how it is drawn: no record has documents of the kind "Image".
      DOC_TYPE: '',
      DOC_TYPE_ATTACH_FILTER: '',
    }
    return new Promise((succeed, fail) => ask(record, succeed, fail))
  }

  protected override render(): TemplateResult {
    const { attachType, isThumbnail, isSmallIcon } = this
    const isIcon = attachType === 'Icon'
    return html`${isThumbnail ? html`<div class=${isIcon ? 'img-mask img-mask-icon' : 'img-mask'}></div>` : nothing}
      ${attachType ? nothing : html`<div class="img-loading" role="status" aria-label="Loading"></div><div class="qv-image" targetAttachImage></div>`}
      ${attachType === 'Image' ? html`<div class="qv-image" targetAttachImage></div>` : nothing}
      ${isIcon ? html`<div class=${isSmallIcon ? 'qv-small-image-icon' : 'qv-image-icon'} targetAttachImage></div>` : nothing}`
  }
}

const size = (value: string | number): string => (/^\d+$/.test(String(value)) ? `${value}px` : String(value ?? ''))
