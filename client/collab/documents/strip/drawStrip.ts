import { html, render, type TemplateResult } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import { repeat } from 'lit/directives/repeat.js'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { type AttachedDocument, isDeleted } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import type { DocumentsView } from './DocumentsView.ts'
import { drawNothing } from './drawNothing.ts'
import { drawTile } from './drawTile.ts'

/** As many as a large window shows. */
const step = 30

const room = (): HTMLElement => Object.assign(document.createElement('span'), { className: 'document' })

/** The documents as tiles, in their order. Of hundreds those are drawn that their user comes near to; for the others there is room. */
export function drawStrip(): (view: DocumentsView) => TemplateResult {
  const strip = Object.assign(document.createElement('div'), { className: 'thumbnailView' })
  const away = Object.assign(document.createElement('div'), { className: 'away' })
  // A tile is made once: a picture that loads again would blink.
  const tiles = new Map<AttachedDocument, HTMLElement>()
  let drawn = step
  let near: IntersectionObserver | undefined
  /** What a press opens stands among the documents that there are by then. */
  let latest: DocumentsView

  /** A scroll bar leads anywhere at once: what lies before that place is drawn, too. */
  const comeNear = (changes: IntersectionObserverEntry[]): void => {
    const rooms = [...away.children]
    const last = Math.max(...changes.map(({ isIntersecting, target }) => (isIntersecting ? rooms.indexOf(target) : -1)))
    if (last < 0) return
    drawn += last + step
    latest.redraw()
  }
  const watch = (): void => {
    if (near) return
    near = new IntersectionObserver(comeNear, {
      root: strip.closest('.sheet, .documents.line') ?? strip.ownerDocument,
      rootMargin: '1000px',
    })
    latest.until.addEventListener('abort', () => near?.disconnect(), { once: true })
    for (const one of away.children) near.observe(one)
  }

  return (view) => {
    latest = view
    const { documents, plugin, ids, canAdd, until } = view
    const { refId, maxWidth, thumbnailWidth, thumbnailHeight } = plugin.settings
    const tileOf = (one: AttachedDocument): HTMLElement => {
      const tile = tiles.get(one) ?? drawTile(plugin, one, () => latest.open(one), until)
      tiles.set(one, tile)
      return tile
    }
    const missing = Math.max(0, (documents?.length ?? 0) - drawn)
    while (away.childElementCount > missing) away.firstElementChild!.remove()
    while (away.childElementCount < missing) {
      const one = room()
      away.append(one)
      near?.observe(one)
    }
    const focused = [...strip.children].indexOf(document.activeElement!)
    render(
      repeat(
        [...(documents ?? []).slice(0, drawn).map(tileOf), ...(missing ? [away] : [])],
        (one) => one,
        (one) => one,
      ),
      strip,
    )
    // Who works with the keyboard goes on where a document has gone, or another has taken its place.
    if (focused >= 0 && !strip.contains(document.activeElement))
      (strip.children[Math.min(focused, strip.childElementCount - 1)] as HTMLElement | undefined)?.focus()
    if (missing) queueMicrotask(watch) // the strip has its place then
    return html`<div id="AttachPlugin_initthmb_Pnl" class=${classMap({ documents: true, line: Boolean(maxWidth), small: Boolean(thumbnailWidth || thumbnailHeight) })}>
      ${view.isSheet && documents?.length ? html`<p class="count" role="status">${countText(documents)}</p>` : null}
      ${documents ? strip : drawComing()}
      ${documents && (view.unknown || (!documents.length && !(canAdd && !view.isSheet))) ? drawNothing(view) : null}
      ${canAdd ? drawAdd(view) : null}
      <input type="hidden" id=${refId} .value=${ids.join(',')}>
    </div>`
  }
}

function countText(documents: readonly AttachedDocument[]): string {
  const count = documents.filter((one) => !isDeleted(one)).length
  return count === 1 ? text.oneDocument : fillIn(text.countDocuments, count)
}

const drawComing = (): TemplateResult =>
  html`<div class="thumbnailView" aria-busy="true">${[1, 2, 3].map(() => html`<span class="document skeleton"></span>`)}</div>`

/** The last of the tiles, or at the thumb. */
function drawAdd({ add, isSheet }: DocumentsView): TemplateResult {
  const button = html`<button type="button" id="AttachPlugin_initthmb_ImgAdd" class="button ${isSheet ? 'primary' : 'attachedNewFile'}"
    title=${text.addAttachment} @click=${add}>${icon(plus)} ${text.add}</button>`
  return isSheet ? html`<div class="sheet-foot">${button}</div>` : button
}
