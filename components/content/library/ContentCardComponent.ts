/*
 * Draws one document as a row: its sign, its name with the found words marked, a line of facts, a
 * pin and a menu button. The sign lives in a span that the component makes once and fills by hand
 * in `willUpdate`, outside the template, so that a picture can replace the icon later without a
 * new render. A tap on the words emits `onSelect` with the record and leaves the opening to
 * whoever listens; the menu takes its options from `cardOptions`.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import ban from 'lucide-static/icons/ban.svg?raw'
import more from 'lucide-static/icons/ellipsis-vertical.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { showPicture } from '../../../kit/popups/showPicture.ts'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import { markWords } from '../../../kit/texts/markWords.ts'
import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { openOptions } from '../../host/openOptions.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { counted } from '../counted.ts'
import { fileDrawing, isPicture } from '../fileIcon.ts'
import { pageKind } from '../pageView/pageInfo.ts'
import './ContentPinComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import { cardOptions } from './cardOptions.ts'
import { nameOf } from './groupContents.ts'

/** "PDF · 12 pages · Shared" */
function aboutFile({ fileType, docPages, shared, active }: ContentRecord): TemplateResult {
  const pages = pageKind({ fileType }) && docPages ? counted(docPages, 'page') : ''
  // Empty parts fall out before the joining, so a file without pages that is shared reads "ZIP ·
  // Shared", with a single dot.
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
    // A record replaced by one with the same id and the same `active`, such as one that differs in
    // its pin, keeps the sign it has, so a loaded picture doesn't fall back to the icon.
    if (before?.docId === content.docId && before.active === content.active) return
    mark.replaceChildren(this.drawSign())
    // The icon is already in place here; pictures go on to fetch their own image, but a
    // deactivated one keeps its ban sign.
    if (!isPicture(content.fileType) || content.active === 'N') return
    const near = endingWith(sandbox.until)
    const show = (): void => {
      // Aborts the signal that `whenNear` was given, so the wait is over once the picture has been
      // asked for.
      near.abort()
      showPicture(mark, this.drawSign(), belowServer(documentPath(content.docId, content.fileType)))
    }
    whenNear(mark, show, near.signal)
  }

  /**
   * Called anew for each place that needs a sign, since a DOM node can stand in one place at a
   * time. Being deactivated counts before the file type.
   */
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

  /** Its name, with the words by which it was found. Where it doesn't say them, its description or its series does. */
  private drawWords(): { name: unknown; found: unknown } {
    const { content, searchValue } = this
    const [name, looked] = [nameOf(content), readWords(searchValue)]
    if (hasWords(name, looked)) return { name: marked(name, looked), found: nothing }
    const series = content.REFERENCES.find(({ refSer }) => refSer)
    // For a document named "Ladder rules" and the words "ladder" and "roof", "roof" is missing
    // from the name. The description is shown if it has that word, otherwise the description of
    // the first reference that has a series.
    const missing = looked.filter((word) => !hasWords(name, [word]))
    const words = hasWords(content.descr, missing) ? content.descr : (series?.refSerDescr ?? '')
    return { name: marked(name, looked), found: html` · ${marked(words, missing)}` }
  }

  protected override render(): TemplateResult {
    const { content, sandbox } = this
    const { name, found } = this.drawWords()
    return html`<article class="shelved ${content.active === 'N' ? 'away' : ''}">${this.mark}
      <button type="button" class="words" @click=${() => this.emit('onSelect', content)}>
        <strong>${name}</strong><small>${aboutFile(content)}${found}</small>
      </button>
      <content-pin .sandbox=${sandbox} .content=${content}></content-pin>
      <button type="button" class="button" aria-label="What to do with it" aria-haspopup="dialog" @click=${this.openMenu}>${icon(more)}</button>
    </article>`
  }
}

function marked(text: string, words: readonly string[]): DocumentFragment | string {
  if (!words.length) return text
  // Made anew on each call, because a fragment is empty once its nodes have been put into the
  // page. The text goes in as a text node, so signs like "<" in a name stay text.
  const drawn = document.createDocumentFragment()
  drawn.append(text)
  markWords(drawn, words)
  return drawn
}
