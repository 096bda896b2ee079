import { html } from 'lit'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Transform } from '../../../kit/texts/xslt.ts'
import { isYes } from '../../../wire/flags.ts'
import type { FeedFile } from '../../../wire/records/feedRows.ts'
import { everything } from '../../../wire/search/feedSearch.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { Answer } from '../../core/requests/ask.ts'
import type { GivenSearch, MenuEntry } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { loadObjDetails } from '../../objects/details/objectDetails.ts'
import { sendForForms } from '../../objects/details/objectForms.ts'
import { populatePopHelpFieldsList } from '../../objects/lookup/popHelp.ts'
import { feedActions } from '../actions/feedActions.ts'
import { type FeedSidePanel, feedSidePanel } from '../filters/feedSidePanel.ts'
import { drawWaitingEntries, followWaitingEntries } from '../menus/waitingEntries.ts'
import { createAddButtonHeader } from '../search/createAddButtonHeader.ts'
import { ZynAdvSearch } from '../search/ZynAdvSearch.ts'
import { text } from '../texts.ts'
import { hearRowTaps } from '../window.ts'
import { drawFeedState, drawTotal } from './drawFeedState.ts'
import { drawRows } from './drawRows.ts'
import type { Feed, FeedActions, FeedRow } from './Feed.ts'
import { FeedList } from './FeedList.ts'
import { type FeedRecord, writeKey } from './FeedRecord.ts'
import { FeedRows, type RowTest } from './FeedRows.ts'
import { type Loading, whyMissing } from './feedLoading.ts'
import { fetchRows, renewedRows } from './fetchRows.ts'
import { followRecords } from './followRecords.ts'
import { loadSheet, noteSheet, sendForSheet } from './loadSheet.ts'
import { RowLayout } from './RowLayout.ts'
import { readShownWords } from './readShownWords.ts'
import { downloadTagInfo } from './TaggedRowCache.ts'

/** The records of an object, in the page that was opened for it. */
export class ZynHomePage implements Feed {
  readonly object: string
  readonly details: ObjDetails
  search = everything
  readonly layout: RowLayout
  #sheet?: Transform
  #isDescribed = false
  /** The first search has been settled (a default filter, all rows, or the user's own); from then on only the user changes it. */
  #isBegun = false
  readonly #rows: FeedRows
  /** Rows that may say something old: the server couldn't be asked for them. */
  #outdated: readonly FeedRow[] = []
  /** Rows that have been changed here. Who has confirmed a draft has one less in his list of drafts, and for the server all that follow have moved up. */
  readonly #changed = new Set<FeedRow>()
  readonly #inTurn = oneByOne()
  readonly #list: FeedList
  readonly #actions: FeedActions
  readonly #search: ZynAdvSearch
  readonly #sidePanel: FeedSidePanel

  constructor(
    readonly page: WallToWallPanel,
    readonly entry: MenuEntry,
    given?: GivenSearch,
  ) {
    this.object = entry.name
    this.details = ObjDetails.getObjDetails(this.object)
    this.layout = new RowLayout(this.details, page.left)
    this.#rows = new FeedRows(this.details, session.server.PAGE_SIZE)
    this.#sidePanel = feedSidePanel(this)
    this.#actions = feedActions(this, this.#sidePanel)
    this.#search = new ZynAdvSearch(this, given)
    this.#list = new FeedList({
      draw: this.#drawRows,
      drawn: (row, element) => this.#actions.rowDrawn(row, element),
      added: (row) => this.#actions.rowAdded(row),
      endNear: () => {
        if (this.#rows.paging.kind === 'more' && !this.#rows.isFiltered) void this.viewNextIterationalData()
      },
      until: page.left,
    })
    this.#list.element.ariaLabel = entry.title
    followRecords(this, page.left)
    followWaitingEntries(page, this.object)
    watchNetwork(() => {
      this.refresh()
      if (isOnline()) this.retry()
    }, page.left)
    hearRowTaps({ isShown: () => page.element.isConnected, tapped: (key) => this.#actions.rowTapped(key) }, page.left)
  }

  get rows(): readonly FeedRecord[] {
    return this.#rows.arrived
  }

  get shown(): readonly FeedRecord[] {
    return this.#rows.shown
  }

  /** False while its user has to say first what he looks for. */
  get isAsked(): boolean {
    return this.#rows.paging.kind !== 'unasked'
  }

  /** The records of the object have their lines here: several rows, or none. */
  get showsLines(): boolean {
    return (this.details.object.feedForm || '1') !== '1'
  }

  get keyNames(): string {
    return this.#rows.keyNames
  }

  draw(): Content {
    const { chosen } = this.#actions
    const state = drawFeedState(this.#rows, {
      loadMore: () => void this.viewNextIterationalData(),
      words: this.search.text,
      changeScope: this.details.search && (() => void this.#search.showSearchOptions()),
    })
    return html`${drawWaitingEntries(() => this.page, this.object, this.rows.length)}${this.isAsked ? this.#search.drawInForce(this.#sidePanel.drawInForce()) : null}
      <p class="spoken" role="status">${chosen ? fillIn(text.chosen, chosen) : ''}</p>
      ${this.#list.element}${state}`
  }

  refresh(): void {
    const [total, links] = [drawTotal(this.#rows), this.#actions.subHeader()]
    const isKnown = this.details.forms.length > 0
    const isComing = this.#rows.paging.kind === 'loading'
    // Its room is kept from the start: rows that jump away from under a finger are another record's.
    const band = html`${this.#search.createScopeSearchHeader()}${total}${isKnown ? links : html`<div class="links"><span></span></div>`}`
    this.page.addSubHeader(isKnown || isComing ? band : null)
    this.page.setHeader(this.#actions.newRecord() ?? createAddButtonHeader(this, this.#search.criteria, this.#actions.chosen > 0))
    this.page.setFooter(this.#actions.footer())
    this.page.refresh()
  }

  elementOf = (row: FeedRow): HTMLElement | undefined => this.#list.elementOf(row as FeedRecord)

  focus(row: FeedRow): void {
    const place = this.elementOf(row) ?? this.#list.element
    place.focus({ preventScroll: true })
  }

  filter(name: string, wanted?: RowTest): void {
    this.#rows.filter(name, wanted)
    this.#showRows()
  }

  readShownWords = (manner: Parameters<Feed['readShownWords']>[0]): Promise<void> =>
    readShownWords({ ...manner, rows: () => this.rows, draw: this.#drawRows })

  readonly #drawRows = (rows: readonly FeedRecord[]): Promise<HTMLElement[]> =>
    drawRows(rows, this.details, { sheet: this.#sheet, columns: this.layout.columns })

  async update(row: FeedRow, values: Record<string, string>): Promise<boolean> {
    const before = this.elementOf(row)?.innerHTML
    // What is done with an order is done with all of its lines.
    const keyOf = (one: FeedRow): string => writeKey(this.keyNames, one)
    const records = this.showsLines ? this.rows.filter((one) => keyOf(one) === keyOf(row)) : [row as FeedRecord]
    for (const record of records) {
      record.take(values)
      this.#changed.add(record)
      await this.#list.redraw(record)
    }
    return this.elementOf(row)?.innerHTML !== before
  }

  enterRow(text: string): void {
    this.#rows.enter(text)
    this.#showRows()
  }

  /** Asks for the list anew, with this search. */
  async viewData(search = everything): Promise<void> {
    this.search = search
    this.#rows.clear()
    this.#changed.clear()
    this.#showRows()
    await this.viewNextIterationalData()
  }

  waitForSearch(): void {
    this.#rows.clear()
    this.#rows.wait()
    this.#showRows()
  }

  /** The same rows anew, and whatever has come to them; nothing while the user hasn't asked for any. */
  async reload(): Promise<void> {
    if (this.rows.length) await this.renew(this.rows)
    else if (this.isAsked) await this.viewData(this.search)
  }

  /**
   * All rows up to these are fetched, for nobody knows where they stand by now, and what has come to them is put in; the user stays where
   * he is. Where no answer comes he keeps the list, and it asks again once there is a network; what else went wrong stands below the rows.
   * An older answer that comes last would take out what has just been booked: so each is waited for.
   */
  renew = (given: readonly FeedRow[] = []): Promise<void> => this.#inTurn(() => this.#renew(given))

  async #renew(given: readonly FeedRow[]): Promise<void> {
    const rows = [...this.#outdated, ...given]
    this.#outdated = []
    const most = this.rows.length + session.server.PAGE_SIZE
    const answer = await renewedRows(this.details, this.search, { here: this.rows.length, most }, this.page.left)
    // Another search has brought other rows meanwhile.
    if (!rows.some((row) => this.rows.includes(row as FeedRecord))) return
    if (answer.kind !== 'reply') {
      const why = whyMissing(answer)
      if (!why.isOffline && this.#rows.isComplete) return void this.viewData(this.search)
      this.#outdated = [...this.#outdated, ...rows]
      if (!why.isOffline) this.#rows.fail(why)
      return this.refresh()
    }
    const { changed, gone, come } = this.#rows.renew(rows, answer.reply, this.search.text ? undefined : most)
    for (const row of gone) this.#list.remove(row)
    for (const row of changed) if (this.elementOf(row)) void this.#list.redraw(row)
    for (const row of come) await this.#list.insert(row, this.shown[this.shown.indexOf(row) - 1])
    this.refresh()
  }

  async viewNextIterationalData(): Promise<void> {
    const asked = this.#rows.askNext()
    if (!asked) return
    this.refresh()
    if (!this.#sheet) void sendForSheet(this.object)
    const known = await this.#describe()
    if (this.#rows.paging !== asked || this.page.left.aborted) return
    if (known.kind === 'reply' && !this.#isBegun && !this.#begin()) return this.refresh()
    const answer = known.kind === 'reply' ? await this.#fetchPage(asked) : known
    const file = answer.kind === 'reply' ? answer.reply : undefined
    const sheet = file && (await loadSheet(file.sheet))
    // Another search has begun, or the page has been left.
    if (this.#rows.paging !== asked || this.page.left.aborted) return
    if (file) this.#sheet = sheet
    if (sheet) void noteSheet(this.object, file!.sheet)
    const { total: before = Number.NaN } = this.#rows
    if (answer.kind === 'reply') await this.#list.append(this.#rows.add(asked, file, this.search.text !== ''))
    else this.#rows.fail(whyMissing(answer))
    this.refresh()
    // Others have taken rows away or changed them, and as many have slipped through between two pages.
    const { total = Number.NaN, isComplete } = this.#rows
    if (total < before || (asked.from > 1 && isComplete && this.rows.length < total)) void this.renew(this.rows)
    // The rows are shown before their words come.
    if (file && !this.layout.columns.size) void this.layout.follow(this.#drawInWords)
    if (asked.from > 1 || answer.kind !== 'reply') return
    sendForForms(this.object, this.page.left) // the next tap may open a record
    await this.#tellUser(file)
  }

  retry(): void {
    if (this.#rows.paging.kind === 'failed') void this.viewNextIterationalData()
    else if (this.#outdated.length) void this.renew()
  }

  /** The server counts the rows of a page without those that have gone: they have to be known first. */
  async #fetchPage(asked: Loading): Promise<Answer<FeedFile | undefined>> {
    const changed = [...this.#changed]
    this.#changed.clear()
    if (changed.length || this.#outdated.length) await this.renew(changed)
    const range = this.#rows.rangeOf(asked)
    const answer = await fetchRows(this.details, this.search, range, this.page.left)
    const isNext = this.#rows.paging !== asked || this.#rows.rangeOf(asked)[0] === range[0]
    return isNext ? answer : this.#fetchPage(asked)
  }

  readonly #drawInWords = (): void => {
    // The server's own style sheet has its own words.
    if (this.#sheet) return
    for (const row of this.shown) if (this.elementOf(row)) void this.#list.redraw(row)
    // "Find" may have read the codes by now.
    for (const row of this.rows) row.shownWords = undefined
    this.refresh()
  }

  /** Who comes back from a new record wouldn't expect "View" to open the one that he had chosen before. */
  endChoice = (): void => this.#actions.clear()

  /** Another page stands before it. */
  covered = (): void => this.#sidePanel.close()

  #showRows(): void {
    void this.#list.show(this.shown)
    this.refresh()
  }

  async #tellUser(file?: FeedFile): Promise<void> {
    if (!this.page.element.isConnected) return // he has gone on to something else
    if (!file && this.search.argNames) {
      if (await ZynAlert.confirm(text.noDataForSearch, text.changeScope)) await this.#search.showSearchOptions()
    } else if (!file) await ZynAlert.showAlert(text.noData)
    else if (this.details.object.viewMode.trim() === 'D') await ZynAlert.showAlert(text.noDocumentView)
  }

  /** The details come first: they say which form the rows belong to, and how they can be searched for. */
  async #describe(): Promise<Answer<ObjDetails>> {
    const way = { busy: false, signal: this.page.left } as const
    if (this.#isDescribed) return { kind: 'reply', reply: this.details, stored: true }
    const answer = await loadObjDetails(this.object, undefined, way)
    if (answer.kind !== 'reply') return answer
    this.#isDescribed = true
    // Rows don't wait for what only searches and tags need.
    void populatePopHelpFieldsList(this.details, {}, way)
    void downloadTagInfo(this.details.object.refSeries)
    this.#sidePanel.begin()
    return answer
  }

  /** False where the user has to say first what he looks for: many lists are too long to be shown whole. */
  #begin(): boolean {
    const first = this.#search.begin()
    const loadsAtOnce = isYes(this.details.object.loadOnOpen) || !this.details.search || this.#search.isGiven
    this.#isBegun = isOnline() || (loadsAtOnce && typeof first !== 'string')
    if (loadsAtOnce && typeof first !== 'string') {
      this.search = first
      return true
    }
    if (isOnline()) this.#rows.wait()
    else this.#rows.fail({ isOffline: true, message: text.rowsNeedNetwork })
    if (isOnline()) void this.#search.openSearchBoxMainArea(loadsAtOnce ? String(first) : '')
    return false
  }
}
