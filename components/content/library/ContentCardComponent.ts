import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import ban from 'lucide-static/icons/ban.svg?raw'
import more from 'lucide-static/icons/ellipsis-vertical.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { showPicture } from '../../../kit/popups/showPicture.ts'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import { endingWith } from '../../../kit/texts/endingWith.ts'
import { markWords } from '../../../kit/texts/markWords.ts'
import { plainText } from '../../../kit/texts/plainText.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { openOptions } from '../../host/openOptions.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { fileDrawing, isPicture } from '../fileIcon.ts'
import './ContentPinComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import { cardOptions } from './cardOptions.ts'
import { nameOf } from './groupContents.ts'

const hasPages = /^(?:pdf|zip)$/

/** "PDF · 12 pages · Shared" */
function aboutFile({ fileType, docPages, shared, active }: ContentRecord): TemplateResult {
  const pages = hasPages.test(fileType) && docPages ? `${docPages} ${docPages === 1 ? 'page' : 'pages'}` : ''
  const words = [fileType.toUpperCase(), pages, shared === 'Y' ? 'Shared' : ''].filter(Boolean).join(' · ')
  return html`${words}${active === 'N' ? html`${words && ' · '}<b>Deactivated</b>` : nothing}`
}

/** A document: a tap on its words opens it, the menu has the rest. */
@customElement('content-card')
export class ContentCardComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  @input(undefined, { attribute: false }) content!: ContentRecord
  /** The words by which the document was found. */
  @input(undefined, { attribute: false }) searchValue = ''
  private readonly mark = Object.assign(document.createElement('span'), { className: 'mark square' })

  protected override willUpdate(changed: PropertyValues<this>): void {
    const { content, sandbox, mark } = this
    const before = changed.get('content')
    if (before?.docId === content.docId && before.active === content.active) return
    mark.replaceChildren(this.drawSign())
    if (!isPicture(content.fileType) || content.active === 'N') return
    const near = endingWith(sandbox.until)
    const show = (): void => {
      near.abort()
      showPicture(mark, this.drawSign(), belowServer(documentPath(content.docId, content.fileType)))
    }
    whenNear(mark, show, near.signal)
  }

  private drawSign(): Node {
    return icon(this.content.active === 'N' ? ban : fileDrawing(this.content.fileType))
  }

  private readonly openMenu = ({ currentTarget }: Event): void => {
    const { content, sandbox } = this
    openOptions({
      title: nameOf(content),
      head: html`<span class="mark square">${this.drawSign()}</span><span><strong>${nameOf(content)}</strong></span>`,
      options: cardOptions(content, sandbox),
      button: currentTarget as Element,
      until: sandbox.until,
    })
  }

  /** The words in which it was found, marked; of its description only where its name doesn't say them. */
  private drawWords(): DocumentFragment | string {
    const { content, searchValue } = this
    const looked = plainText(searchValue.trim())
    if (!looked) return nameOf(content)
    return marked(nameOf(content), looked)
  }

  private drawFound(): unknown {
    const { content, searchValue } = this
    const looked = plainText(searchValue.trim())
    if (!looked || plainText(nameOf(content)).includes(looked)) return nothing
    const series = content.REFERENCES.find(({ refSer }) => refSer)
    const found = plainText(content.descr).includes(looked) ? content.descr : (series?.refSerDescr ?? '')
    return html` · ${marked(found, looked)}`
  }

  protected override render(): TemplateResult {
    const { content, sandbox } = this
    return html`<article class="shelved ${content.active === 'N' ? 'away' : ''}">${this.mark}
      <button type="button" class="words" @click=${() => this.emit('onSelect', content)}>
        <strong>${this.drawWords()}</strong><small>${aboutFile(content)}${this.drawFound()}</small>
      </button>
      <content-pin .sandbox=${sandbox} .content=${content}></content-pin>
      <button type="button" class="button" aria-label="What to do with it" aria-haspopup="dialog" @click=${this.openMenu}>${icon(more)}</button>
    </article>`
  }
}

function marked(text: string, words: string): DocumentFragment {
  const drawn = document.createDocumentFragment()
  drawn.append(text)
  markWords(drawn, [words])
  return drawn
}
