import { BehaviorSubject } from 'rxjs'
import { holdEntry } from '../../../kit/openEntries.ts'
import type {
  AssociationObject,
  LinkedTransaction,
  PageInfo,
  PageInfoUpdate,
  TransactionDetail,
} from '../../../wire/fieldForce/associations.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import type { PageSource } from '../pageView/PageSource.ts'
import { cutToPages, defaultPageInfo, knownPages } from '../pageView/pageInfo.ts'

/** Which screen is shown: the objects, the records of one, or the pages that belong to a record. */
export type AssociationRoute = 'assocObjects' | 'assocTransactions' | 'ManagerComponent'

/** A record that has pages of the document. */
export interface TransactionObject {
  detail: TransactionDetail
  pageInfo: PageInfo
  /** "I" linked here, "U" changed; nothing as long as it is as the server knows it. */
  action?: 'I' | 'U'
}

const isSame = (one: PageInfo, other: PageInfo): boolean =>
  one.selectedPages === other.selectedPages && one.importantPages === other.importantPages

/** A document that is being linked to records, object by object. */
export class Association {
  readonly route$ = new BehaviorSubject<AssociationRoute>('assocObjects')
  assocObject?: AssociationObject
  /** The linked records of the chosen object; the new ones first. */
  selectedTranObjects: readonly TransactionObject[] = []
  /** The server has said which records are linked. */
  isLoaded = false
  /** Links were sent and no answer has come: until the server says what it has, they can't be taken back. */
  isUnsure = false
  /** What the library says of the document is older than its links. */
  hasSent = false
  /** The pages that the document has; nothing as long as only its file knows them. */
  pageNames?: readonly string[]
  /** They are those of the file: the library's row may be older than that. */
  #isRead = false
  /** The record for which pages are being chosen. */
  #openedId?: string
  /** Some were, and their user isn't done yet. */
  isChoosing = false
  /** The key of a new record that was booked in the client, until its user is back here: he may delete it before. */
  readonly booked$ = new BehaviorSubject('')
  /** Gives up waiting for a new record that has been begun. */
  forgetNew = (): void => {}
  #pages?: Promise<PageSource>

  constructor(
    readonly content: ContentRecord,
    private readonly openPages: () => Promise<PageSource>,
    /** The end of these screens. */
    readonly until: AbortSignal,
  ) {
    this.pageNames = knownPages(content)
    until.addEventListener('abort', holdEntry(this))
    until.addEventListener('abort', () => {
      this.forgetNew()
      void this.#pages?.then(({ close }) => close()).catch(() => {})
    })
  }

  show(route: AssociationRoute): void {
    this.forgetNew()
    this.isChoosing = false
    this.route$.next(route)
  }

  get hasEntry(): boolean {
    return this.isChoosing || this.selectedTranObjects.some(({ action }) => action)
  }

  /** The pages of the document, which are read once. Whoever will soon need them asks for them earlier. */
  pages(): Promise<PageSource> {
    this.#pages ??= this.openPages().then(
      (source) => {
        this.#notePages(source.pages.map(({ identity }) => identity))
        return source
      },
      (error) => {
        this.#pages = undefined // it may come the next time
        throw error
      },
    )
    return this.#pages
  }

  /** The file is right, whatever was known before. New links have waited for it: theirs are all pages, until somebody chooses. */
  #notePages(names: readonly string[]): void {
    const { content, pageNames } = this
    const before = defaultPageInfo(content, pageNames)
    this.pageNames = names
    this.#isRead = true
    this.selectedTranObjects = this.selectedTranObjects.map((one) => ({
      ...one,
      pageInfo:
        one.action === 'I' && isSame(one.pageInfo, before) ? defaultPageInfo(content, names) : cutToPages(content, one.pageInfo, names),
    }))
  }

  enter(object: AssociationObject): void {
    this.assocObject = object
    this.selectedTranObjects = []
    this.isLoaded = false
    this.isUnsure = false
    this.show('assocTransactions')
  }

  /** What the server has. What was linked or changed here stays, as far as the server doesn't know it. */
  takeLinked(linked: readonly LinkedTransaction[]): void {
    const { content, pageNames = [] } = this
    const read = (info: PageInfo): PageInfo => (this.#isRead ? cutToPages(content, info, pageNames) : info)
    const known = new Map(linked.map((detail) => [detail['@ref_id'], { detail, pageInfo: read(detail['@page_info']) }]))
    const own = this.selectedTranObjects.flatMap((one): TransactionObject | [] => {
      const saved = known.get(one.detail['@ref_id'])
      if (!one.action || (saved && isSame(saved.pageInfo, one.pageInfo))) return []
      return saved ? { ...one, action: 'U' } : one
    })
    for (const { detail } of own) known.delete(detail['@ref_id'])
    this.selectedTranObjects = [...own, ...known.values()]
    this.isLoaded = true
    this.isUnsure = false
  }

  private has(id: string): boolean {
    return this.selectedTranObjects.some(({ detail }) => detail['@ref_id'] === id)
  }

  /** Nothing is linked twice: then it answers false. */
  link(detail: TransactionDetail): boolean {
    if (this.has(detail['@ref_id'])) return false
    const pageInfo = defaultPageInfo(this.content, this.pageNames)
    this.selectedTranObjects = [{ detail, pageInfo, action: 'I' }, ...this.selectedTranObjects]
    return true
  }

  unlink(one: TransactionObject): void {
    this.selectedTranObjects = this.selectedTranObjects.filter((other) => other !== one)
  }

  choosePages({ detail }: TransactionObject): void {
    this.#openedId = detail['@ref_id']
    this.show('ManagerComponent')
  }

  get opened(): TransactionObject | undefined {
    return this.selectedTranObjects.find(({ detail }) => detail['@ref_id'] === this.#openedId)
  }

  changePages(pageInfo: PageInfo): void {
    const { opened } = this
    if (opened && !isSame(pageInfo, opened.pageInfo)) {
      const changed: TransactionObject = { ...opened, pageInfo, action: opened.action ?? 'U' }
      this.selectedTranObjects = this.selectedTranObjects.map((one) => (one === opened ? changed : one))
    }
    this.show('assocTransactions')
  }

  /** What the server doesn't know yet; nothing where it knows everything. */
  get update(): PageInfoUpdate | undefined {
    const { docId, docType } = this.content
    const having = (wanted: 'I' | 'U') =>
      this.selectedTranObjects
        .filter(({ action }) => action === wanted)
        .map(({ detail, pageInfo }) => ({ ref_id: detail['@ref_id'], '@page_info': pageInfo }))
    if (!this.hasEntry) return undefined
    return {
      doc_id: docId,
      ref_ser: this.assocObject?.ref_ser ?? '',
      doc_type_attach: docType,
      update_data_arr: having('U'),
      insert_data_arr: having('I'),
    }
  }
}
