import { html } from 'lit'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import type { Transform } from '../../../kit/xslt.ts'
import type { FeedFile } from '../../../wire/records/feedRows.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { loadObjDetails } from '../../objects/details/objectDetails.ts'
import { populatePopHelpFieldsList } from '../../objects/lookup/popHelp.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import { feedActions } from '../actions/feedActions.ts'
import { drawWaitingEntries, followWaitingEntries } from '../menus/waitingEntries.ts'
import { text } from '../texts.ts'
import { hearRowTaps } from '../window.ts'
import { drawFeedState, drawTotal } from './drawFeedState.ts'
import { drawRows } from './drawRows.ts'
import type { Feed, FeedActions, FeedRow } from './Feed.ts'
import { FeedList } from './FeedList.ts'
import { FeedRecord, hasId } from './FeedRecord.ts'
import { fromStart, nextPage, type Paging, pageArrived, pageFailed, whyMissing } from './feedLoading.ts'
import { hasKey } from './feedSelection.ts'
import { everything, fetchRows } from './fetchRows.ts'
import { followRecords } from './followRecords.ts'
import { loadSheet } from './loadSheet.ts'
import { downloadTagInfo } from './TaggedRowCache.ts'

/** The records of an object, in the page that was opened for it. */
export class ZynHomePage implements Feed {
  readonly object: string
  readonly details: ObjDetails
  rows: readonly FeedRecord[] = []
  search = everything
  #paging: Paging = fromStart
  #total?: number
  #sheet?: Transform
  /** While only some of the rows are shown. */
  #filter?: { wanted: (row: FeedRow) => boolean; found: readonly FeedRecord[] }
  #isDescribed = false
  /** How many records the user has entered since: they stand first. */
  #entered = 0
  /** How many have been deleted: for the server all that follow have moved up. */
  #gone = 0
  readonly #list: FeedList
  readonly #actions: FeedActions

  constructor(
    readonly page: WallToWallPanel,
    readonly entry: MenuEntry,
  ) {
    this.object = entry.name
    this.details = ObjDetails.getObjDetails(this.object)
    this.#actions = feedActions(this)
    this.#list = new FeedList({
      draw: (rows) => drawRows(rows, this.details, this.#sheet),
      drawn: (row, element) => this.#actions.rowDrawn(row, element),
      endNear: () => {
        if (this.#paging.kind === 'more' && !this.#filter) void this.viewNextIterationalData()
      },
      until: page.left,
    })
    followRecords(this, page.left)
    followWaitingEntries(page)
    watchNetwork(() => isOnline() && this.retry(), page.left)
    hearRowTaps({ isShown: () => page.element.isConnected, tapped: (key) => this.#actions.rowTapped(key) }, page.left)
  }

  draw(): Content {
    const state = { paging: this.#paging, arrived: this.rows.length, found: this.#filter?.found.length }
    return html`${drawWaitingEntries(() => this.page, this.object)}${this.#list.element}${drawFeedState(state, () => void this.viewNextIterationalData())}`
  }

  refresh(): void {
    const [total, links] = [drawTotal(this.#total), this.#actions.subHeader()]
    this.page.addSubHeader(total || links ? html`${total}${links}` : null)
    this.page.setFooter(this.#actions.footer())
    this.page.refresh()
  }

  textOf = (row: FeedRow): string => (row as FeedRecord).searchText
  elementOf = (row: FeedRow): HTMLElement | undefined => this.#list.elementOf(row as FeedRecord)

  filter(wanted?: (row: FeedRow) => boolean): void {
    this.#filter = wanted && { wanted, found: this.rows.filter(wanted) }
    void this.#list.show(this.#filter?.found ?? this.rows)
    this.page.refresh()
  }

  update(row: FeedRow, values: Record<string, string>): void {
    const record = row as FeedRecord
    record.take(values)
    void this.#list.redraw(record)
  }

  /** A new record stands first, whatever the order of the others: its user has just entered it. */
  enterRow(text: string): void {
    const row = new FeedRecord(text, this.details.object.feedForm || '1', this.rows.length, keyFieldNames(this.details))
    this.rows = [row, ...this.rows]
    this.#entered++
    if (this.#total !== undefined) this.#total++
    this.filter(this.#filter?.wanted)
    this.refresh()
  }

  /** Begins anew, with what is searched for. */
  async viewData(search = everything): Promise<void> {
    if (search.argValues.startsWith(':')) return ZynAlert.showAlert(text.searchMandatory)
    this.search = search
    this.rows = []
    this.#entered = this.#gone = 0
    this.#total = undefined
    this.#paging = fromStart
    this.filter(this.#filter?.wanted)
    await this.viewNextIterationalData()
  }

  /** All rows up to these are fetched, for nobody knows where they stand by now; the user stays where he is. */
  async renew(rows: readonly FeedRow[]): Promise<void> {
    const answer = await fetchRows(this.details, this.search, [1, this.rows.length + session.server.PAGE_SIZE], this.page.left)
    if (answer.kind !== 'reply') return this.viewData(this.search)
    const records = this.#read(answer.reply?.rows ?? [])
    this.#total = answer.reply?.total
    for (const row of this.rows.filter((one) => rows.includes(one))) {
      const record = records.find(({ key }) => key === row.key)
      if (record) {
        row.renew(record)
        void this.#list.redraw(row)
      } else this.#remove(row)
    }
    this.refresh()
  }

  #remove(row: FeedRecord): void {
    const without = (rows: readonly FeedRecord[]): readonly FeedRecord[] => rows.filter((one) => one !== row)
    if (this.rows.indexOf(row) < this.#entered) this.#entered--
    else this.#gone++
    this.rows = without(this.rows)
    if (this.#filter) this.#filter = { ...this.#filter, found: without(this.#filter.found) }
    this.#list.remove(row)
  }

  async viewNextIterationalData(): Promise<void> {
    const asked = nextPage(this.#paging)
    if (!asked) return
    this.#paging = asked
    this.refresh()
    const answer = await this.#fetch(asked.from)
    const file = answer.kind === 'reply' ? answer.reply : undefined
    const sheet = file && (await loadSheet(file.sheet))
    // Another search has begun, or nobody looks any more.
    if (this.#paging !== asked || this.page.left.aborted) return
    if (answer.kind !== 'reply') this.#paging = pageFailed(asked, whyMissing(answer))
    else this.#paging = pageArrived(asked, file?.rows.length ?? 0, this.search.text ? undefined : session.server.PAGE_SIZE)
    if (file) {
      this.#sheet = sheet
      this.#total = file.total
      await this.#append(file.rows)
    }
    this.refresh()
    if (asked.from === 1 && answer.kind === 'reply') await this.#tellUser(file)
  }

  retry(): void {
    if (this.#paging.kind === 'failed') void this.viewNextIterationalData()
  }

  async #tellUser(file?: FeedFile): Promise<void> {
    if (!this.page.element.isConnected) return // he has gone on to something else
    if (!file) await ZynAlert.showAlert(text.noData)
    else if (this.details.object.viewMode.trim() === 'D') await ZynAlert.showAlert(text.noDocumentView)
  }

  /** The details come first: they say which form the rows belong to. */
  async #fetch(from: number): Promise<Answer<FeedFile | undefined>> {
    const way = { busy: false, signal: this.page.left } as const
    if (!this.#isDescribed) {
      const answer = await loadObjDetails(this.object, undefined, way)
      if (answer.kind !== 'reply') return answer
      this.#isDescribed = true
      // Rows don't wait for what only searches and tags need.
      void populatePopHelpFieldsList(this.details, {}, way)
      void downloadTagInfo(this.details.object.refSeries)
    }
    const first = from - this.#gone
    return fetchRows(this.details, this.search, [first, first + session.server.PAGE_SIZE - 1], this.page.left)
  }

  #read(texts: readonly string[]): FeedRecord[] {
    const [form, keys, first] = [this.details.object.feedForm || '1', keyFieldNames(this.details), this.rows.length]
    return texts.filter(hasId).map((row, index) => new FeedRecord(row, form, first + index, keys))
  }

  #append(texts: readonly string[]): Promise<void> {
    // Whenever somebody enters a record, the server counts its pages anew, and the next one begins with rows that are here.
    const before = [...this.rows.slice(0, this.#entered), ...this.rows.slice(-session.server.PAGE_SIZE)]
    const known = new Set(before.filter(hasKey).map(({ key }) => key))
    const all = this.#read(texts)
    const added = known.size ? all.filter(({ key }) => !known.has(key)) : all
    this.rows = [...this.rows, ...added]
    if (!this.#filter) return this.#list.append(added)
    const found = added.filter(this.#filter.wanted)
    this.#filter = { ...this.#filter, found: [...this.#filter.found, ...found] }
    return this.#list.append(found)
  }
}
