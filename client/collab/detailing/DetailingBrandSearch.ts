/*
 * Shows the brands as a searchable list, marks those whose document isn't at hand, and plays the
 * document of the one that is tapped. The brands and the list of new contents are asked for
 * independently: a failure of the second only adds a line above the brands. What can be shown is
 * worked out anew when brands arrive, when a download reports another document, and after a
 * presentation. Drawing only reads this state, so whoever changes it has to call refresh() as
 * well, and not once the page has been left.
 */
import { html } from 'lit'
import play from 'lucide-static/icons/circle-play.svg?raw'
import fetchDrawing from 'lucide-static/icons/cloud-download.svg?raw'
import paper from 'lucide-static/icons/file-text.svg?raw'
import nothing from 'lucide-static/icons/file-x.svg?raw'
import pages from 'lucide-static/icons/panels-top-left.svg?raw'
import presentation from 'lucide-static/icons/presentation.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import { type Brand, brands } from '../../../wire/detailing/brands.ts'
import { drawEmpty, drawFailureBeside } from '../../core/frame/lists/drawEmpty.ts'
import { ListPage } from '../../core/frame/lists/ListPage.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ZynDownloadInfo } from '../../device/downloads/ZynDownloadInfo.ts'
import { contentTypeOf } from '../documents/contentTypes.ts'
import { text } from '../texts.ts'
import { requestContentsList, toDocument, watchContents } from './ContentsDownloader.ts'
import { contentsPlugin } from './contentsEdition.ts'
import { playVideo } from './MediaPlayer.ts'

const contentOf = ({ brand_doc_id: id, brand_doc_type: type }: Brand) => ({ id, type })

/** The brands that can be shown to a customer, each with what a tap on it does. */
export class DetailingBrandSearch extends ListPage<Brand> {
  readonly #plugin = contentsPlugin()
  /**
   * Made once for each page and put into each drawing, so the notice inside it outlives a redraw.
   */
  readonly #download = Object.assign(document.createElement('div'), { className: 'contentsOnTheirWay' })
  /** The documents that can be shown without a network. */
  #here = new Set<string>()
  /**
   * The words of the last search that found something. Empty means that no brand is held back.
   */
  #wanted: readonly string[] = []
  #isOpening = false
  /** Why nobody knows whether there are new contents. */
  #noList?: string

  /**
   * Both tasks end with the page: this.left takes the watcher away, and it is looked at again
   * before a late answer redraws.
   */
  constructor(from: WallToWallPanel | undefined) {
    super(text.brands, from)
    watchContents(() => void this.#findHere(), this.left)
    void this.#lookForContents()
  }

  #lookForContents = async (): Promise<void> => {
    // Success gives undefined, which also clears the reason of an earlier try.
    this.#noList = await requestContentsList()
    if (!this.left.aborted) this.refresh()
  }

  protected async askFor(manner: Manner): Promise<Answer<Brand[]>> {
    const answer = await ask(brands, {}, { ...manner, keep: `${session.user.userID}/vetra/BrandsServlet` })
    // The brands are handed over, as this.rows needn't hold them before this method has returned.
    // Waiting here lets the first drawing know already which of them can be shown.
    if (answer.kind === 'reply') await this.#findHere(answer.reply)
    return answer.kind === 'failed' ? { ...answer, message: text.noBrands + answer.message } : answer
  }

  async #findHere(all = this.rows): Promise<void> {
    const { edition, settings } = this.#plugin
    const contents = all.map(contentOf).filter(({ id }) => id)
    // In a browser everything counts as here, without a look at the copies on the phone.
    const isHere = async (content: (typeof contents)[0]): Promise<boolean> =>
      settings.isHosted || (await edition.copies.find(toDocument(content))) !== undefined
    // All are looked up at once. Each gives a list of one or none: with ROAST here and TOUR
    // missing, [['ROAST'], []] becomes a set of ROAST alone.
    const found = await Promise.all(contents.map(async (one) => ((await isHere(one)) ? [one.id] : [])))
    // The set is replaced rather than added to, so a document that has gone from the phone is
    // marked as absent again.
    this.#here = new Set(found.flat())
    if (!this.left.aborted) this.refresh()
  }

  protected override draw(): Content {
    this.addSubHeader(html`<form class="search searchbox searchboxform" role="search" @submit=${this.searchValue}>
      ${icon(search)}<input class="searchboxinput" type="search" enterkeyhint="search" autocomplete="off" placeholder=${text.search}
        aria-label=${text.search} @input=${this.#typed}>
    </form>`)
    // Elsewhere it lies over the page.
    if (ZynDownloadInfo.element.parentElement !== this.#download) this.#download.replaceChildren(ZynDownloadInfo.element)
    // The notice is one element for the whole client: putting it here takes it from wherever it
    // stood. The check before it spares moving it at each redraw.
    return super.draw()
  }

  protected override drawSkeleton(): Content {
    return skeleton
  }

  protected drawRows(all: readonly Brand[]): Content {
    const shown = all.filter(({ brand }) => hasWords(brand, this.#wanted))
    // Beside that of an old list it would say the same.
    const reason = this.#noList && !this.isOld ? drawFailureBeside(this.#noList, this.#lookForContents) : null
    return html`${reason}${this.#download}
      ${all.length ? html`<div class="brands">${shown.map((brand) => this.#drawBrand(brand))}</div>` : drawEmpty(presentation, text.noBrandsYet)}`
  }

  /**
   * An absent brand can be tapped like the others: playVideo decides what can be done, and tells
   * its user if nothing can.
   */
  #drawBrand(brand: Brand): Content {
    const { drawing, words, isAbsent } = this.#describe(brand)
    return html`<button class="brand ${isAbsent ? 'absent' : ''}" @click=${() => this.#present(brand)}>
      <span class="drawn">${icon(drawing)}</span><span><strong>${brand.brand}</strong><small>${words}</small></span>
    </button>`
  }

  /**
   * The order matters: a brand without a document has no type worth looking at, and what isn't
   * here is marked so whatever its kind. A pdf that is here ends up as PDF.
   */
  #describe(brand: Brand): { drawing: string; words: string; isAbsent?: boolean } {
    const { id, type } = contentOf(brand)
    if (!id) return { drawing: nothing, words: text.noContent, isAbsent: true }
    if (!this.#here.has(id)) return { drawing: fetchDrawing, words: text.notOnPhone, isAbsent: true }
    const kind = contentTypeOf(this.#plugin.edition, type)
    if (kind === 'VIDEO') return { drawing: play, words: text.film }
    return kind === 'ZIP' ? { drawing: pages, words: text.pages } : { drawing: paper, words: type.toUpperCase() }
  }

  /** A second tap must not open a second player. */
  async #present(brand: Brand): Promise<void> {
    if (this.#isOpening) return
    this.#isOpening = true
    await logged('DetailingBrandSearch', 'playVideo', () => playVideo({ ...contentOf(brand), name: brand.brand }, this.left))
    this.#isOpening = false
    // Showing a document may have brought it to the phone, so its mark may have to change.
    await this.#findHere()
  }

  /** Where nothing is called so, all stay, and the words can be typed anew at once. */
  searchValue = (event: SubmitEvent): void => {
    // Otherwise the browser would send the form itself and leave the page.
    event.preventDefault()
    const box = (event.target as HTMLFormElement).querySelector('input')!
    const wanted = readWords(box.value)
    const isFound = this.rows.some(({ brand }) => hasWords(brand, wanted))
    this.#wanted = isFound ? wanted : []
    this.refresh()
    if (isFound) box.focus()
    else box.select()
  }

  /**
   * Typing alone doesn't search. Only emptying the box acts at once, and only if a search is in
   * force.
   */
  #typed = ({ target }: Event): void => {
    if ((target as HTMLInputElement).value || !this.#wanted.length) return
    this.#wanted = []
    this.refresh()
  }
}

const tile = html`<div class="brand"><span class="drawn"></span><span><span class="skeleton"></span></span></div>`
const skeleton = html`<div class="brands" role="status" aria-label=${text.brandsOnTheirWay}>${[tile, tile, tile, tile]}</div>`

export const open = (from: WallToWallPanel | undefined): DetailingBrandSearch => new DetailingBrandSearch(from)
