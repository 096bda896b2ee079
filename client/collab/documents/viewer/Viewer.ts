/*
 * Shows documents one page at a time in a dialog, with turning by swipe, button or key, and with
 * replacing and deleting in "EDIT". Documents arrive through #find, #take makes pages of them, and
 * #arrive settles which one is current; turning a page leads to #arrive as well. #draw then builds
 * the frame around the strip from the current page. A document opened on the phone is remembered
 * until its user turns to another page or closes the viewer, and only then is its use recorded.
 * Closing aborts one signal that the pages, the swiping and the search share.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import left from 'lucide-static/icons/chevron-left.svg?raw'
import right from 'lucide-static/icons/chevron-right.svg?raw'
import more from 'lucide-static/icons/ellipsis-vertical.svg?raw'
import other from 'lucide-static/icons/image-up.svg?raw'
import info from 'lucide-static/icons/info.svg?raw'
import larger from 'lucide-static/icons/maximize-2.svg?raw'
import smaller from 'lucide-static/icons/minimize-2.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { PopupOptions } from '../../../core/frame/popups/PopupOptions.ts'
import { getTimeSince } from '../../../core/timeSince.ts'
import { text } from '../../texts.ts'
import { drawAddForm } from '../adding/drawAddForm.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import { contentTypeOf, labelOf } from '../contentTypes.ts'
import { docTypeTitle } from '../docTypeTitle.ts'
import { leaveForm, openForm } from '../openForm.ts'
import { DocumentPage } from './DocumentPage.ts'
import { findPaged } from './pagedDocuments.ts'
import { noteViewed, type Opened, recordUsage } from './recordUsage.ts'
import { SwipeNavigate } from './SwipeNavigate.ts'
import { showDetails } from './showDetails.ts'

/** The documents of a record, or given ones, one at a time; in "EDIT" each can be replaced or deleted. */
export class Viewer {
  readonly element = Object.assign(document.createElement('section'), { className: 'viewer', role: 'dialog' })
  readonly #area = Object.assign(document.createElement('div'), { id: 'filePreviewPanel', className: 'pages fileAttachmentContent' })
  readonly #strip = Object.assign(document.createElement('div'), { className: 'strip' })
  /**
   * Aborted once, when the viewer closes. Whatever waits or listens on its behalf takes this
   * signal, and code after an await checks it.
   */
  readonly #left = new AbortController()
  readonly #swipe: SwipeNavigate
  /**
   * Pages by document id. They outlive a new list, so a document that comes again keeps its
   * element and what runs in it.
   */
  readonly #known = new Map<string, DocumentPage>()
  #pages: DocumentPage[] = []
  #current?: DocumentPage
  /** In a viewer of the phone; nothing once its use has been told. */
  #opened?: Opened
  /** Several rules open a document without a press. It opens once, and not while its user is looking at something else already. */
  #mayOpenItself = true

  constructor(
    private readonly plugin: ContentPlugin,
    private readonly mode: 'EDIT' | 'VIEW',
  ) {
    // The swipe must exist before the first drawing, which asks it where the buttons lead. A
    // document that is given with the plugin is shown at once by taking an empty list; the others
    // follow from #find.
    const { signal } = this.#left
    const { shown, settings } = plugin
    this.#swipe = new SwipeNavigate(this.#area, this.#strip, { threshold: 60, moved: () => this.#arrive(), until: signal })
    this.element.classList.toggle('minimized', settings.isHosted)
    this.element.addEventListener('close', () => this.#end(), { once: true })
    this.element.addEventListener('keydown', (event) => this.#hearKey(event))
    if (shown) this.#take([])
    else this.#draw()
    if (shown?.isForPhone) noteViewed(plugin, shown.document)
    void this.#find()
  }

  /**
   * May take several lists, one after another. The message is said only if there is no page to
   * look at and the viewer is still open: with a document given by the opener there is a page from
   * the start, and a failed search stays silent.
   */
  async #find(): Promise<void> {
    const message = await findPaged(this.plugin, this.#left.signal, (documents) => {
      this.#take(documents)
      this.#openItself()
    })
    if (!message || this.#pages.length || this.#left.signal.aborted) return
    await this.plugin.edition.say(message)
    // Of given documents no others will come.
    if (this.plugin.settings.contents.length) leaveForm(this.element)
  }

  /** The document in front of its user stays there, whatever comes around it. */
  #take(documents: AttachedDocument[]): void {
    const { shown } = this.plugin
    // The document with which the viewer was opened goes in front as long as the list lacks it;
    // once listed, it takes its place there.
    const isNew = shown && !documents.some(({ id }) => id === shown.document.id)
    // A record may list a document of the library twice.
    this.#pages = [...new Set([...(isNew ? [shown.document] : []), ...documents].map((one) => this.#pageOf(one)))]
    // Has to come before goTo below, which counts the children of the strip and ignores a number
    // beyond them. The page itself is the key, so lit moves elements instead of filling them anew.
    render(
      repeat(
        this.#pages,
        (page) => page,
        ({ element }) => element,
      ),
      this.#strip,
    )
    // The current document is looked up by id in the new list: if it was first and is now third,
    // place is 2 and the strip goes to page 3. If it is gone, the page number stays, or falls to
    // the last page.
    const wanted = this.#current?.document.id ?? shown?.document.id
    const place = this.#pages.findIndex(({ document }) => document.id === wanted)
    this.#swipe.goTo(place < 0 ? Math.min(this.#swipe.page, this.#pages.length) : place + 1)
    this.#arrive()
  }

  #pageOf(document: AttachedDocument): DocumentPage {
    const { shown } = this.plugin
    const manner = {
      until: this.#left.signal,
      shown: document.id === shown?.document.id ? shown : undefined,
      press: (page: DocumentPage) => void this.#open(page),
    }
    // A page met before is used again and only told the newer data. As the same id gives the same
    // object, the Set in #take can drop doubles, and #arrive sees that the page hasn't changed.
    const page = this.#known.get(document.id) ?? new DocumentPage(this.plugin, document, manner)
    page.know(document)
    this.#known.set(document.id, page)
    return page
  }

  /**
   * Runs after a turn and after each new list. Only when the page has really changed is the old
   * one left and its use told; otherwise a list that comes late would stop a running film.
   */
  #arrive(): void {
    const place = this.#swipe.page - 1
    const page = this.#pages[place]
    if (page !== this.#current) {
      this.#current?.leave()
      this.#tellUsage()
    }
    this.#current = page
    // What lies beside the window can't be seen: no key leads there.
    for (const one of this.#pages) one.element.inert = one !== page
    // The page and its neighbours: place 0 takes the first two, place 4 those at 3, 4 and 5.
    // comeNear draws a page once, so repeated calls cost little.
    for (const near of this.#pages.slice(Math.max(0, place - 1), place + 2)) near.comeNear()
    this.#draw()
  }

  /**
   * On a server's page only a film opens by itself, and only if the viewer was opened with a
   * document. On the phone it is a document that is alone, or one for which the setting asks. The
   * first list decides: the flag falls even if nothing opens.
   */
  #openItself(): void {
    const { settings, shown } = this.plugin
    const page = this.#current
    const isAsked = shown?.isForPhone && (settings.autoDownload === 'Y' || (settings.autoDownload === 'R' && !settings.canSwipe))
    const opens = page?.canOpen && (settings.isHosted ? page.isFilm && shown : this.#pages.length === 1 || isAsked)
    if (this.#mayOpenItself && opens) void this.#open(page)
    this.#mayOpenItself = false
  }

  async #open(page: DocumentPage): Promise<void> {
    this.#mayOpenItself = false
    // Only the phone's viewer gives a time back. What opens within the page gives undefined, and
    // leaves no use to tell.
    const at = await page.open()
    if (at) this.#opened = { document: page.document, at }
  }

  /**
   * Cleared at once, so that turning the page and then closing don't record the same use twice.
   */
  #tellUsage(): void {
    if (this.#opened) void recordUsage(this.plugin, this.#opened)
    this.#opened = undefined
  }

  #end(): void {
    this.#tellUsage()
    this.#left.abort()
  }

  /**
   * Keys with a modifier are left to the browser, and those pressed in a film to its player.
   * Directions name where the strip moves, so the left arrow pushes it to the right and brings the
   * previous page.
   */
  #hearKey(event: KeyboardEvent): void {
    const { target, key, ctrlKey, metaKey, altKey } = event
    if (ctrlKey || metaKey || altKey || target instanceof HTMLVideoElement) return
    if (key === 'ArrowLeft') this.#swipe.move('RIGHT')
    if (key === 'ArrowRight') this.#swipe.move('LEFT')
    if (key.toUpperCase() === 'F') this.#resize()
  }

  /**
   * Drawn again because the button takes its words and its icon from the class "minimized".
   */
  #resize(): void {
    if (this.plugin.settings.isHosted) this.element.classList.toggle('minimized')
    this.#draw()
  }

  /**
   * Also runs while there is no page, hence the empty defaults.
   */
  #draw(): void {
    const { name = '', type = '', documentType = '', description = '', createdAt = '' } = this.#current?.document ?? {}
    const kind = contentTypeOf(this.plugin.edition, type)
    const since = getTimeSince(createdAt, 'dd-MMM-yyyy', 'dd-MMM-yyyy HH:mm:ss')
    const title = kind && !documentType ? labelOf(kind) : docTypeTitle(documentType)
    // Any other document says its name in its place.
    const about = description || (this.#current?.isImage ? name : '')
    this.element.ariaLabel = title
    // Scripts read the title of a browser's viewer there.
    const heading = this.plugin.settings.isHosted ? html`<span id="browserHeaderPanel">${title}</span>` : title
    // Marked with aria-disabled rather than disabled, so a press at the end still reaches move(),
    // which lets the strip bounce.
    const turn = (words: string, drawing: string, direction: 'LEFT' | 'RIGHT'): TemplateResult =>
      html`<button type="button" class="navElement" aria-label=${words} aria-disabled=${!this.#swipe.leads(direction)}
        @click=${() => this.#swipe.move(direction)}>${icon(drawing)}</button>`
    // Filled apart from the frame, since the area is one lasting element that the swipe listens
    // on; the frame below only puts it in its place.
    render(
      html`${this.#strip}${this.#pages.length > 1 ? html`${turn(text.previous, left, 'RIGHT')}${turn(text.next, right, 'LEFT')}` : null}`,
      this.#area,
    )
    render(
      html`<header id="mainOptionsPanel" class="outerHeader contentPluginHeader">
          <div class="header three-columns">
            <button type="button" class="button cBackButton" aria-label=${text.back} @click=${() => leaveForm(this.element)}>${icon(left)}</button>
            <h1 class="titleLabel contentPopupTitle" id="ContentPlugin_initUI_PopUpTitle" @dblclick=${() => this.#resize()}>${heading}</h1>
            <div class="buttons">${this.#drawButtons()}</div>
          </div>
        </header>
        ${this.#area}
        <footer id="refDescriptionPanel">
          ${about ? html`<p>${about}</p>` : null}
          ${since ? html`<small class="timeLabelSmaller">${text.createdOn}${since}</small>` : null}
        </footer>`,
      this.element,
    )
  }

  /**
   * In "EDIT" the details stand among the options, so their own button appears only where nothing
   * can be changed. Pictures have no details in either.
   */
  #drawButtons(): (TemplateResult | null)[] {
    const button = (words: string, drawing: string, press: (event: Event) => void, { style = '', id = '' } = {}): TemplateResult =>
      html`<button type="button" class="button ${style}" id=${id || nothing} aria-label=${words} @click=${press}>${icon(drawing)}</button>`
    const page = this.#current
    const [words, drawing] = this.element.classList.contains('minimized') ? [text.maximize, larger] : [text.minimize, smaller]
    const canChange = this.mode === 'EDIT' && page
    return [
      this.plugin.settings.isHosted ? button(words, drawing, () => this.#resize(), { style: 'maxMinIcon' }) : null,
      canChange ? button(text.option, more, ({ currentTarget }) => this.#showOptions(page, currentTarget as Element)) : null,
      page && !page.isImage && !canChange ? button(text.details, info, () => this.#showDetails(page), { id: 'informa_tion' }) : null,
    ]
  }

  #showDetails = ({ document }: DocumentPage): void => showDetails(this.plugin, document, this.#left.signal)

  #showOptions(page: DocumentPage, anchor: Element): void {
    const details = { text: text.details, icon: icon(info), run: () => this.#showDetails(page) }
    const replace = { text: text.replace, icon: icon(other), run: () => this.#replace(page) }
    const remove = { text: text.delete, icon: icon(trash), style: 'bad', run: () => this.#delete(page) }
    new PopupOptions(text.option, [...(page.isImage ? [] : [details]), replace, remove]).show(this.#left.signal, anchor)
  }

  /** What is shown here is gone then; who has changed his mind comes back to it. */
  #replace({ document }: DocumentPage): void {
    // Runs when the form closes, whether or not anything was done. hasDone tells the two apart,
    // and without it the viewer stays open.
    const closed = (): void => {
      if (this.plugin.hasDone) leaveForm(this.element)
    }
    openForm(drawAddForm(this.plugin, document), this.#left.signal, closed)
  }

  /** The owner of the record deletes it, and tells its user if he can't. */
  async #delete({ document }: DocumentPage): Promise<void> {
    // The viewer may have closed while the question stood, so the signal is checked after the
    // answer. Then the viewer leaves first, and done() hands the deletion on; nothing is removed
    // from the pages here.
    const question = `${text.deleteDocument}\n${document.name}`
    if (!(await this.plugin.edition.confirm(question, text.delete, text.cancel, true)) || this.#left.signal.aborted) return
    leaveForm(this.element)
    this.plugin.done({ action: 'DELETE', document })
  }
}
