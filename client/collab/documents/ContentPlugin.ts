import type { AttachedDocument } from '../../../wire/documents/documentXml.ts'
import { makeDocument } from '../../../wire/documents/documentXml.ts'
import { getFileExtension } from '../../core/fileTypes.ts'
import { drawAddForm } from './adding/drawAddForm.ts'
import type { Edition } from './Edition.ts'
import type { Metadata } from './metadataKeys.ts'
import { leaveForm } from './openForm.ts'
import { noSettings, readMetadata, textOf } from './readMetadata.ts'
import { Viewer } from './viewer/Viewer.ts'
import type { DoneEvent, Handler, HandlerType, Served, ZynPlugin } from './ZynPlugin.ts'

/** The document that the viewer begins with. */
export interface ShownDocument {
  document: AttachedDocument
  /** Where it lies, when whoever opens it knows better than the server's address: a picture on the phone, a page of its viewer. */
  address?: string
  /** The documents among which its user turns pages, this one included. Left out: all of the record. */
  beside?: readonly AttachedDocument[]
  isImage: boolean
  /** The phone has a viewer of its own for it. */
  isForPhone: boolean
}

/** One document after another, to look at, replace or delete; and the way by which new ones come. */
export class ContentPlugin implements ZynPlugin, Served {
  isOffline = false
  /** Without one the viewer begins with the first document of the record, or of the given contents. */
  shown?: ShownDocument
  /** Whoever has made the plugin hears here what its user did; pages add their handlers with `addHandler`. */
  onDone?: (event: DoneEvent) => void
  /** Something was added, replaced or deleted since its form was opened. */
  hasDone = false
  readonly #handlers = new Map<HandlerType, Handler>()
  #form?: HTMLElement
  /** For good, whatever later metadata say. */
  #standsStill = false

  constructor(
    readonly edition: Edition,
    public settings = noSettings,
  ) {}

  init(metadata: Metadata): void {
    const settings = readMetadata(this.edition, metadata, this.settings)
    this.settings = { ...settings, canSwipe: settings.canSwipe && !this.#standsStill }
  }

  /** Page scripts name a document by a record of their own; anything else is ignored. */
  setPluginData(data: unknown): void {
    if (!(data instanceof Object)) return
    const given = Object.fromEntries(Object.entries(data).map(([name, value]) => [name, textOf(value)]))
    const {
      fileUrl,
      fileName: name = '',
      fileExt = getFileExtension(name),
      fileType = 'I',
      docId: id = '',
      docType: documentType = '',
    } = given
    this.shown = {
      document: makeDocument({ id, name, type: fileExt, documentType }),
      address: fileUrl || undefined,
      isImage: fileType === 'I',
      isForPhone: 'COIN' in data,
    }
  }

  disableSwipeNavigation(): void {
    this.#standsStill = true
    this.settings = { ...this.settings, canSwipe: false }
  }

  getAddUI = (): HTMLElement => this.#begin(drawAddForm(this))
  getEditUI = (): HTMLElement => this.#begin(new Viewer(this, 'EDIT').element)
  getViewUI = (): HTMLElement => this.#begin(new Viewer(this, 'VIEW').element)

  #begin(form: HTMLElement): HTMLElement {
    this.dispose()
    this.hasDone = false
    this.#form = form
    return form
  }

  addHandler(handler?: Handler, type?: HandlerType): void {
    if (handler && type) this.#handlers.set(type, handler)
  }

  setOffline(isOffline: boolean): void {
    this.isOffline = isOffline
  }

  /** Tells all who wait for it what the user has done. */
  done(event: DoneEvent): void {
    this.hasDone = true
    this.onDone?.(event)
    const tell = this.#handlers.get('DONE_HANDLER')
    if (event.action === 'NONE') {
      tell?.({ FILE_URL: event.content })
      return
    }
    const { id, documentType, name, type } = event.document
    const content = 'content' in event && event.content ? { FILE_URL: event.content } : {}
    tell?.({
      ACTION: event.action,
      DOC_ID: id,
      DOC_TYPE: documentType,
      FILE_NAME: name,
      FILE_TYPE: type,
      ...content,
    })
  }

  dispose(): void {
    if (this.#form) leaveForm(this.#form)
    this.#form = undefined
  }
}
