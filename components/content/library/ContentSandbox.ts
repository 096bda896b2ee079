import { BehaviorSubject, Subject } from 'rxjs'
import { oneByOne } from '../../../kit/oneByOne.ts'
import {
  type ContentData,
  type ContentRecord,
  type ContentReference,
  deactivateContent,
  libraryContents,
  pinContent,
  readContents,
} from '../../../wire/fieldForce/contents.ts'
import type { DashboardLinkInfo } from '../../../wire/figures/hosted/dashboards.ts'
import { askServer, changeAtServer, type Failure } from '../../host/askServer.ts'
import { tellFailure } from '../../host/messages.ts'
import { getHostURL } from '../../host/serverAddress.ts'
import { ContentService } from './ContentService.ts'

/** A document as viewers take it. */
export interface PreviewedContent {
  ID: string
  NAME: string
  TYPE: string
}

const mayBeDeactivated = 'No answer came: the document may have been deactivated all the same.'

/** All series that documents have, each once. */
function seriesOf(contents: readonly ContentRecord[]): ContentReference[] {
  const known = new Map(contents.flatMap(({ REFERENCES }) => REFERENCES.map((one) => [one.refSer, one])))
  return [...known.values()].filter(({ refSer }) => refSer)
}

/** What all screens of one library share. A page may hold several: a dashboard with some of the documents, and the whole library over it. */
export class ContentSandbox {
  readonly service = new ContentService()
  /** Nothing until the documents have come. */
  readonly contentList$ = new BehaviorSubject<ContentData | null>(null)
  /** Why they haven't. */
  readonly failure$ = new BehaviorSubject('')
  readonly onContentAttached = new Subject<void>()
  readonly onLinksCreation = new Subject<readonly DashboardLinkInfo[]>()
  readonly onFilePreview = new Subject<readonly PreviewedContent[]>()
  /** True opens the screens by which documents are linked to records, false closes them. */
  readonly onAssocOption = new Subject<boolean>()
  pluginMetadata?: unknown
  userRights = ''
  /** The end of the library. */
  until = new AbortController().signal
  #selected?: ContentRecord
  #loads = 0
  /** What was changed here: rows that were on their way may not know of it. */
  readonly #changes = new Map<string, Partial<ContentRecord>>()
  /** Pins that were changed here, as the server has them. */
  readonly #savedPins = new Map<string, 'Y' | 'N'>()
  readonly #pinInTurn = oneByOne()

  getHostUrl = getHostURL

  async loadContentList(_key: string): Promise<void> {
    this.failure$.next('')
    const failure = await this.#load()
    if (failure && this.contentList$.value) await tellFailure(failure)
    else if (failure) this.failure$.next(failure.message)
  }

  /** Nothing, or why the documents can't be had. */
  async #load(): Promise<Failure | undefined> {
    const load = ++this.#loads
    const answer = await askServer(libraryContents, {}, this.until)
    if (load !== this.#loads || this.until.aborted) return undefined
    if (answer.kind === 'failed') return answer
    this.userRights = answer.reply.userRights
    this.#take(answer.reply.contents)
    return undefined
  }

  /** The rows of a dashboard. */
  setReponse(rows: unknown): void {
    this.#take(readContents(rows))
  }

  setUserRights(widgetData: { userRights?: unknown } | undefined): void {
    if (widgetData) this.userRights = String(widgetData.userRights ?? '')
  }

  may(right: 'A' | 'E' | 'D'): boolean {
    return this.userRights.includes('*') || this.userRights.includes(right)
  }

  /** Once the server says what was changed here, it has the last word again: the next change may come from another page or device. */
  #take(contents: readonly ContentRecord[]): void {
    for (const one of contents) {
      const isKnown = Object.entries(this.#changes.get(one.docId) ?? {}).every(
        ([name, value]) => one[name as keyof ContentRecord] === value,
      )
      if (isKnown) this.#changes.delete(one.docId)
    }
    this.#show(contents)
  }

  #show(contents: readonly ContentRecord[]): void {
    const userDocContents = contents.map((one) => ({ ...one, ...this.#changes.get(one.docId) }))
    this.contentList$.next({ userDocContents, refSerList: seriesOf(userDocContents) })
  }

  #change(docId: string, change: Partial<ContentRecord>): void {
    this.#changes.set(docId, { ...this.#changes.get(docId), ...change })
    this.#show(this.contentList$.value?.userDocContents ?? [])
  }

  /** Shows at once, and comes off again where the server doesn't take it. */
  async updatePinned(docId: string, pinned: 'Y' | 'N'): Promise<void> {
    const saved = this.#savedPins
    if (!this.#changes.get(docId)?.pinned) saved.set(docId, pinned === 'Y' ? 'N' : 'Y')
    this.#change(docId, { pinned })
    const answer = await this.#pinInTurn(() => changeAtServer(pinContent, { docId, pinned }, 'harmless'))
    if (answer.kind === 'reply') saved.set(docId, pinned)
    if (this.until.aborted) return
    if (answer.kind === 'reply') return this.#renew()
    // Its user may have tapped again meanwhile.
    if (this.#changes.get(docId)?.pinned === pinned) {
      this.#change(docId, { pinned: saved.get(docId) })
      this.#changes.delete(docId)
      // Nobody knows whether it was changed: what the server says of it counts from now on.
      if (answer.kind === 'unknown') this.#renew()
    }
    await tellFailure(answer)
  }

  /** A dashboard keeps its rows for the day. */
  #renew(): void {
    if (this.pluginMetadata) void this.#load()
    else this.onContentAttached.next()
  }

  async deactivate({ docId }: ContentRecord): Promise<void> {
    const answer = await changeAtServer(deactivateContent, { docId }, mayBeDeactivated)
    if (answer.kind === 'reply') this.#change(docId, { active: 'N' })
    if (answer.kind === 'reply' || answer.kind === 'unknown') this.#renew()
    if (answer.kind !== 'reply') await tellFailure(answer)
  }

  /** The document that is being linked to records. */
  getSelectedContent(): ContentRecord {
    if (!this.#selected) throw new Error('No document has been chosen.')
    return this.#selected
  }

  associate(content: ContentRecord): void {
    this.#selected = content
    this.onAssocOption.next(true)
  }
}
