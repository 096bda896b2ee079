import { render } from 'lit'
import { hasPhone } from '../../../../bridges/phone/bridge.ts'
import { errorText } from '../../../../kit/log.ts'
import { type AttachedDocument, isDeleted, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { hear, type News } from '../../../core/news.ts'
import { text } from '../../texts.ts'
import { ContentPlugin } from '../ContentPlugin.ts'
import { showKept } from '../documentPicture.ts'
import type { Edition } from '../Edition.ts'
import { freePlaces } from '../freePlaces.ts'
import type { Metadata } from '../metadataKeys.ts'
import { openForm } from '../openForm.ts'
import { noSettings, readMetadata, type Settings } from '../readMetadata.ts'
import { findDocuments, knownDocuments, type Unknown } from '../recordDocuments.ts'
import { type Removal, removeAttached } from '../removeAttached.ts'
import { openDocument } from '../viewer/openDocument.ts'
import type { DocumentEvent, DoneEvent, Handler, HandlerType, PluginMode, Served, ZynPlugin } from '../ZynPlugin.ts'
import type { DocumentsView } from './DocumentsView.ts'
import { drawStrip } from './drawStrip.ts'
import { drawTile } from './drawTile.ts'
import { FeedLayout } from './FeedLayout.ts'
import { createImageElement, type ImageInfo, type ImageManner, previewFile, requestImages } from './images.ts'
import { isShown, isWanted } from './isShown.ts'
import { listAfter, listAfterSending } from './listAfter.ts'

/** What the owner of the record hears once its documents have changed. */
interface AttachmentDoneData {
  documentId: string
  action: DocumentEvent['action']
  fileName: string
}

/** The documents of one record, to look at and to change. */
export class AttachmentsPlugin implements ZynPlugin, Served {
  settings: Settings
  isOffline = false
  /** It fills a sheet of its own, not a place among other things. */
  isSheet = false
  /** For a place that knows by itself which documents it shows, and what becomes of one that is taken out. */
  place?: { find(): Promise<AttachedDocument[]>; remove(document: AttachedDocument): Promise<Removal> }
  readonly #handlers = new Map<HandlerType, Handler>()
  #owner?: (done: AttachmentDoneData) => void
  #mode: PluginMode = 'VIEW'
  /** All of the record, shown or not; nothing as long as they are on their way. */
  #documents?: AttachedDocument[]
  /** The ids of what was added here: its user sees it, whatever is shown of the server's list. */
  readonly #added = new Set<string>()
  #unknown?: Unknown
  #draw = (): void => {}
  #panel?: HTMLElement
  #left = new AbortController()
  #found?: Promise<void>

  constructor(readonly edition: Edition) {
    this.settings = readMetadata(edition, edition.usual)
  }

  init(metadata: Metadata): void {
    const settings = readMetadata(this.edition, metadata, this.settings)
    this.settings = this.edition.viewOnlyBy === 'presence' ? { ...settings, isViewOnly: 'VIEW_ONLY' in metadata } : settings
  }

  getAddUI = (): HTMLElement => this.#show('ADD')
  getEditUI = (): HTMLElement => this.#show('EDIT')
  getViewUI = (): HTMLElement => this.#show('VIEW')

  addHandler(handler?: Handler, type?: HandlerType): void {
    if (handler && type) this.#handlers.set(type, handler)
  }

  /** What the record has now, as far as the plugin knows. */
  get attached(): readonly AttachedDocument[] {
    return this.#documents?.filter((one) => !isDeleted(one)) ?? []
  }

  setDoneHandler(owner: (done: AttachmentDoneData) => void): void {
    this.#owner = owner
  }

  get documents(): readonly AttachedDocument[] {
    return this.#documents ?? []
  }

  setOffline(isOffline: boolean): void {
    this.isOffline = isOffline
  }

  /** The record alone says what is shown. */
  setPluginData(): void {}

  /** What a press on the button for new ones does, once it is known what there is. */
  async add(): Promise<void> {
    await this.#found
    const { canAdd, add } = this.#view()
    if (canAdd) add()
  }

  /** All that the record has; nobody needs to see the plugin's own panel for it. */
  async find(): Promise<readonly AttachedDocument[]> {
    await this.#found
    return this.documents
  }

  /** They belong to something else by now, as those of a post that was sent. What its user is just adding isn't disturbed. */
  letGo(isGone: (one: AttachedDocument) => boolean): void {
    this.#documents = this.#documents?.filter((one) => !isGone(one))
    this.#draw()
  }

  dispose(): void {
    this.#left.abort()
  }

  requestImagesInfoArray(onResult?: (images: ImageInfo[]) => void, onError?: (message: string) => void): Promise<void> {
    // As it is now: a page may go on to its next record before these have come.
    return requestImages({ ...this }).then(onResult, (error) => onError?.(errorText(error)))
  }

  requestImageArray(onResult?: (images: HTMLImageElement[]) => void, onError?: (message: string) => void): Promise<void> {
    const served = { ...this }
    return this.requestImagesInfoArray((images) => onResult?.(images.map((image) => createImageElement(served, image, {}))), onError)
  }

  createImageElement(
    ...[DOC_ID, FILE_TYPE, FILE_NAME, mode, onImage, onError, image]: [
      string,
      string,
      string,
      ImageManner['mode']?,
      ImageManner['onImage']?,
      ImageManner['onError']?,
      HTMLImageElement?,
    ]
  ): HTMLImageElement {
    return createImageElement(this, { DOC_ID, FILE_TYPE, FILE_NAME }, { mode, onImage, onError }, image)
  }

  previewFile(id: string, name: string, documentType: string, canSwipe: boolean): Promise<void> {
    return previewFile(this, id, name, documentType, canSwipe)
  }

  /** A picture that is kept on the phone, for a place of the page's own. */
  getCachedImage(address: string, id: string, kind: string): HTMLImageElement {
    const image = new Image()
    if (this.settings.keepsPictures) void showKept(this.edition, image, address, id, kind)
    else image.src = address
    return image
  }

  /** Documents that belong to no record yet, such as those of a post that is being written. */
  loadImagesInViewMode(ids: readonly string[], types: readonly string[], hostUrl: string, names: readonly string[]): HTMLElement {
    this.settings = { ...noSettings, hostUrl, isHosted: !hasPhone() }
    const documents = ids.map((id, index) => makeDocument({ id, type: types[index] ?? '', name: names[index] ?? '' }))
    const panel = Object.assign(document.createElement('div'), { className: 'thumbnailView' })
    const open = (document: AttachedDocument) => () => void openDocument(this, { document, mode: 'VIEW', beside: documents })
    panel.append(...documents.filter((one) => isShown(this, one)).map((one) => drawTile(this, one, open(one), this.#left.signal)))
    return panel
  }

  #show(wanted: PluginMode): HTMLElement {
    this.dispose()
    this.#left = new AbortController()
    this.#mode = this.settings.isViewOnly ? 'VIEW' : wanted
    this.#documents = undefined
    const panel = Object.assign(document.createElement('div'), { id: 'attPluginMainPanel' })
    this.#panel = panel
    const { layout, thumbnailWidth, thumbnailHeight, maxWidth } = this.settings
    // As small as the page likes, but not too small for a thumb.
    for (const [name, length] of Object.entries({ '--thumbnail': thumbnailWidth, '--thumbnail-height': thumbnailHeight }))
      if (length) panel.style.setProperty(name, `max(2.75rem, ${length})`)
    if (this.#mode !== 'VIEW') panel.style.setProperty('--strip-width', maxWidth)
    if (layout) {
      const draw = layout === 'FULLVIEW' ? FeedLayout() : drawStrip()
      this.#draw = () => render(draw(this.#view()), panel)
      this.#found = this.#load()
      this.edition.waiting?.hearSent(() => void this.#renewSent(), this.#left.signal)
      // What was done here is known here by then.
      hear('documents changed', (news) => setTimeout(() => this.#follow(news)), this.#left.signal)
    } else void this.edition.say('AttachmentsPlugin : Invalid metadata, plugin layout not defined.')
    return panel
  }

  async #load(): Promise<void> {
    const { signal } = this.#left
    this.#draw()
    const find = this.place?.find ?? (this.#mode !== 'ADD' ? findDocuments : this.isOffline ? knownDocuments : async () => [])
    const before = this.#documents
    const found = await find(this, signal)
    if (signal.aborted) return
    // Its user has added one meanwhile.
    if (before !== this.#documents) return this.#load()
    this.#unknown = 'message' in found ? found : undefined
    // Without a network new ones can be added all the same.
    this.#documents = 'message' in found ? found.added : found
    this.#added.clear()
    this.#draw()
    if (!this.#unknown) return
    if (this.#unknown.isRefused) await this.edition.say(this.#unknown.message)
    // They were on their way when the network went.
    else addEventListener('online', () => this.#unknown && void this.#load(), { once: true, signal })
  }

  #loadAgain = (): void => {
    this.#documents = undefined
    this.#found = this.#load()
  }

  /** The record may have its documents in another place, too: in its form, and in the popup above it. */
  #follow({ object, key, added, removed }: News['documents changed']): void {
    const { settings, place } = this
    if (!this.#documents || place || this.#mode === 'ADD' || settings.object !== object || settings.refId !== key) return
    const rest = this.#documents.filter(({ id }) => id !== removed?.id)
    const isNew = added && !this.#added.has(added.id) && !rest.some(({ id }) => id === added.id)
    this.#documents = isNew ? [...rest, added] : rest
    this.#draw()
  }

  /** What was waiting on the phone may reach the server while its user looks at it. */
  async #renewSent(): Promise<void> {
    const before = this.#documents
    const waits = before?.some(({ id }) => id.startsWith('#'))
    if (!before || !waits || this.place || this.#mode === 'ADD') return
    const { signal } = this.#left
    const found = await knownDocuments(this)
    if (signal.aborted) return
    // Others have come or gone meanwhile.
    if (before !== this.#documents) return this.#renewSent()
    const { documents, sent } = listAfterSending(before, found, this.#isSeen)
    for (const id of sent) this.#added.add(id)
    this.#documents = documents
    this.#draw()
  }

  /** A list has a row for each, whatever it is; tiles are kept from some that the server has. */
  #isSeen = (one: AttachedDocument): boolean =>
    this.#added.has(one.id) || (this.settings.layout === 'FULLVIEW' || one.id.startsWith('#') ? isWanted : isShown)(this, one)

  #view(): DocumentsView {
    const { settings } = this
    const documents = this.#documents?.filter(this.#isSeen)
    const isSingle = settings.isSingleImage && this.#mode === 'VIEW'
    const attached = this.#documents?.filter((one) => !isDeleted(one)).length ?? 0
    return {
      plugin: this,
      documents: isSingle ? documents?.filter((one) => isShown(this, one, ['IMAGE'])).slice(0, 1) : documents,
      ids: this.#documents?.map(({ id }) => id) ?? [],
      canAdd: this.#mode !== 'VIEW' && Boolean(this.#documents) && freePlaces([{ most: settings.maxAllowed, attached }]).free > 0,
      isSheet: this.isSheet,
      unknown: this.#unknown && { message: this.#unknown.message, again: this.#loadAgain },
      until: this.#left.signal,
      add: () => this.#add(attached),
      open: (document) => {
        const opening = { document, mode: this.#mode, beside: documents, until: this.#left.signal }
        void openDocument({ ...this, settings: { ...settings, attached } }, { ...opening, onDone: (event) => void this.#settle(event) })
      },
      redraw: () => this.#draw(),
    }
  }

  #add(attached: number): void {
    const plugin = new ContentPlugin(this.edition, { ...this.settings, attached })
    plugin.setOffline(this.isOffline)
    plugin.onDone = (event) => void this.#settle(event)
    // One sheet at a time: what is opened from this one takes its place.
    const sheet = this.#panel?.closest<HTMLElement>('.sheet')
    sheet?.classList.add('behind')
    openForm(plugin.getAddUI(), this.#left.signal, () => sheet?.classList.remove('behind'))
  }

  /** Each event by what it says itself: of two files that were chosen as a replacement the second one is new. */
  async #settle(event: DoneEvent): Promise<void> {
    if (event.action === 'NONE') return
    const { document, action } = event
    if (action !== 'DELETE' && !document.id) {
      await this.edition.say('Doc id is null.')
      return
    }
    if (action !== 'DELETE') this.#added.add(document.id)
    const gone = action === 'REPLACE' ? event.previous : action === 'DELETE' ? document : undefined
    const removal = gone && (await this.#remove(gone, document, action))
    const isGone = removal?.isGone ?? false
    if (action !== 'DELETE' || isGone) {
      this.#documents = listAfter(this.documents, { added: action === 'DELETE' ? undefined : document, gone, removal })
      this.#draw()
      this.#tell(document, action === 'REPLACE' && !isGone ? 'ADD' : action)
    }
    if (removal?.isGone === false && removal.message) await this.edition.say(removal.message)
    // In a long list nobody sees where a row has been.
    else if (action === 'DELETE' && isGone && this.settings.layout === 'FULLVIEW') await this.edition.say(text.deletedAttachment)
  }

  #remove(gone: AttachedDocument, document: AttachedDocument, action: DocumentEvent['action']): Removal | Promise<Removal> {
    // A document of the library has been replaced with itself.
    if (action === 'REPLACE' && gone.id === document.id) return { isGone: true }
    const manner = action === 'REPLACE' ? { failed: text.notRemoved, replacement: document } : {}
    return this.place?.remove(gone) ?? removeAttached(this, gone, manner)
  }

  #tell({ id, name }: AttachedDocument, action: DocumentEvent['action']): void {
    this.#owner?.({ documentId: id, action, fileName: name })
    const isList = this.settings.layout === 'FULLVIEW'
    // Pages know deletions by other words in each of the two layouts.
    const notice =
      action === 'DELETE' ? (isList ? { DOC_ID: null, ACTION: action } : { DOC_ID: id, ACTION: 'REMOVE' }) : { DOC_ID: id, ACTION: action }
    this.#handlers.get('FILE_ATTACH_HANDLER')?.(notice)
  }
}
