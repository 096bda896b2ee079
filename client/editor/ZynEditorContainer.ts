import { html } from 'lit'
import { logged } from '../../kit/log.ts'
import { restButtons } from '../../kit/restButtons.ts'
import { offer } from '../../kit/window.ts'
import { taxForm } from '../../wire/records/taxes.ts'
import { drawFailure } from '../core/frame/lists/drawEmpty.ts'
import { besideContainer, closePage, currentPage, openPages } from '../core/frame/pages.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { endEntryForm } from '../core/hosted/endEntryForm.ts'
import { tell } from '../core/news.ts'
import type { Screens } from '../core/screens.ts'
import { onTablet, session } from '../core/session.ts'
import { text as frame } from '../core/texts.ts'
import { type EditorEntry, toEditorEntry } from '../objects/record/EditorEntry.ts'
import { dropAttachments } from '../offline/files/entryFiles.ts'
import { onTheWay } from '../offline/queue/onTheWay.ts'
import { idOf } from '../offline/queue/queue.ts'
import type { StoredTransaction } from '../offline/queue/StoredTransaction.ts'
import { createEditor } from './createEditor.ts'
import type { Editor, EditorWays, Place } from './Editor.ts'
import { kinds } from './kinds.ts'
import { listenToKeys, listenToWords } from './order/commands.ts'
import { leaveField, pressButton } from './order/runOrder.ts'
import { drawButtons } from './place/drawButtons.ts'
import { drawOptions } from './place/drawOptions.ts'
import { drawPager } from './place/neighbours.ts'
import { offeredButtons } from './place/offeredButtons.ts'
import { openRecord } from './place/openRecord.ts'
import { openStored } from './requests/findStored.ts'
import { drawCopy, listenToPaste } from './rows/clipboard/drawCopy.ts'
import { drawSubForms } from './rows/subForms.ts'
import { stepBack } from './steps/stepBack.ts'
import { text } from './texts.ts'

/** The page of an open record. */
export class ZynEditorContainer extends WallToWallPanel {
  readonly editor: Editor
  #drawn?: Place
  /** How far down the user was in each list of rows, by its form and parent: he comes back to it from every row that he opens. */
  readonly #scrolled = new Map<string, number>()

  constructor(
    owner: WallToWallPanel | undefined,
    entry: EditorEntry,
    ways: EditorWays,
    stored?: StoredTransaction,
    /** It stands beside the page from which it was opened. */
    private readonly isBeside = false,
  ) {
    super(entry.object.title, owner)
    if (isBeside) this.element.querySelector('.outerHeader')!.classList.add('sidePnlTransHeader')
    this.editor = createEditor(entry, ways, { left: this.left, refresh: () => this.refresh(), back: () => super.back() }, stored)
    listenToKeys(this.editor, this.element)
    listenToPaste(this.editor, this.element)
    listenToWords(this.editor, this.element)
  }

  protected override parentContainer(): HTMLElement | undefined {
    return this.isBeside ? besideContainer() : super.parentContainer()
  }

  override refresh(): void {
    const before = this.#drawn
    const { place } = this.editor
    this.#drawn = place
    this.title = this.editor.formNo === taxForm ? text.taxCalculation : this.editor.entry.object.title
    if (before?.kind === 'rows' && before !== place) this.#scrolled.set(listName(before), this.scroller().scrollTop)
    super.refresh()
    if (before && before !== place && this.element.isConnected) this.#bringUser(place, before)
  }

  #bringUser(place: Place, before: Place): void {
    restButtons(this.element)
    this.scroller().scrollTop = place.kind === 'rows' ? (this.#scrolled.get(listName(place)) ?? 0) : 0
    // The pressed button has gone with what stood there: keys and screen readers go on from the row that was open, or from the top.
    if (document.activeElement?.closest('.page')) return
    const isBack = place.kind === 'rows' && before.kind === 'form' && before.formNo === place.formNo
    const opened = isBack ? place.bringOutRow?.(before.domID) : undefined
    const row = opened?.matches('button') ? opened : opened?.querySelector('button')
    const top = this.element.querySelector<HTMLElement>(place.kind === 'summary' ? '#summary_msgLabel' : '.titleLabel')
    opened?.scrollIntoView({ block: 'nearest' })
    ;(row ?? top)?.focus({ preventScroll: true })
  }

  protected draw(): Content {
    const { editor } = this
    const { place } = editor
    const isShown = 'over' in place
    const isBooked = place.kind === 'summary'
    this.showHeader(!isBooked)
    // A page around the client has opened the record: where the server lists no way out of it, nothing else leads back there.
    const offered = offeredButtons(editor).map(({ name }) => name)
    const canCancel = offered.includes('Cancel') && !offered.includes('Previous')
    const close = this.#isAlone && !canCancel && html`<button class="button" @click=${() => super.back()}>${frame.close}</button>`
    this.setHeaderAt(isBooked ? '' : close || null, 2)
    const options = [isShown ? place.filter : null, drawCopy(editor), drawOptions(editor)].filter((one) => one != null)
    this.setHeader(options.length > 1 ? html`<span class="side-by-side">${options}</span>` : (options[0] ?? null))
    const header = isShown && editor.ways.drawHeader(editor)
    this.addSubHeader(isShown && (header || place.above) ? html`${header}${place.above}` : null)
    this.setFooter(isShown ? drawButtons(editor) : null)
    if (place.kind === 'opening') return skeleton
    if (place.kind === 'broken') return drawBroken(place)
    const notice = editor.isCopy ? text.copy : editor.isOutdated ? text.outdated : null
    return html`${drawTitle(editor)}${place.element}${isShown ? html`<p class="outdated" role="status">${notice}</p>${drawSubForms(editor)}` : null}`
  }

  /** Whoever comes back, also after signing in anew, needn't ask for what was missing. A record that may be booked, and waits nowhere, is sent again by his press only. */
  override enter(): void {
    super.enter()
    const { place, isSent } = this.editor
    if (place.kind === 'broken' && !isSent) place.again()
  }

  override cover(): void {
    for (const panel of this.editor.sidePanels.values()) panel.close()
    super.cover()
  }

  override get isViewed(): boolean {
    return this.editor.mode === 'V'
  }

  override get isNew(): boolean {
    return this.editor.mode === 'A'
  }

  override get hasEntry(): boolean {
    const { isSent, model, ways } = this.editor
    return isSent || (model.isChanged && !ways.isPassing)
  }

  override back(): void {
    leaveField(this.editor)
    if (!stepBack(this.editor)) super.back()
  }

  /** A record that was sent may be booked: a user who is told that it is lost would enter it a second time. */
  protected override askToLeave(): Promise<boolean> {
    return this.editor.isSent ? ZynAlert.confirm(text.leaveSent, text.leave, text.stay) : super.askToLeave()
  }

  /** A page around the client shows nothing but this record. */
  get #isAlone(): boolean {
    return session.entryFormComponent && !this.from
  }

  protected override leadBack(): void {
    if (this.isBeside) {
      closePage(this)
      currentPage()?.enter()
      return
    }
    if (!this.#isAlone) return void super.leadBack()
    this.leave()
    endEntryForm()
  }

  /** Ends the entry. The user has consented already. */
  override async abort(): Promise<boolean> {
    const id = idOf(this.editor.entry.object.name, this.editor.editorId)
    // What is on its way to the server takes its photos along.
    if (!onTheWay.has(id)) void logged('ZynEditorContainer', 'dropAttachments', () => dropAttachments(id))
    if (this.editor.isSent) tell('records changed', { object: this.editor.entry.object.name, keys: '' })
    this.editor.isSent = false
    this.editor.model.settle()
    return true
  }
}

/** The title of a form among others, unless it stands above already. Lists of rows have such a line of their own. */
function drawTitle(editor: Editor): Content {
  const { place, details, ways } = editor
  const title = place.kind === 'form' && details.forms.length > 1 && details.getFormDetails(place.formNo)?.title
  const pager = drawPager(editor)
  return title && (pager || !ways.namesForm) ? html`<h2 class="list-head"><span>${title}</span>${pager}</h2>` : null
}

const listName = ({ formNo, parent = '' }: Extract<Place, { kind: 'rows' }>): string => `${formNo}:${parent}`

const field = (isHalf: boolean): Content =>
  html`<div class="field ${isHalf ? 'half' : ''}"><span class="skeleton"></span><span class="skeleton"></span></div>`

/** A form on its way. */
const skeleton = html`<div class="fields" role="status" aria-label=${text.opening}>${[false, true, true, false, true, true, false].map(field)}</div>`

const drawBroken = ({ message, again }: Extract<Place, { kind: 'broken' }>): Content => drawFailure(message, again)

/** A script has made rows of what its user has pasted: they are for the record that he has opened last. */
function setClipBoardData(form: number | string, xml: string): void {
  const page = openPages().findLast((one) => one instanceof ZynEditorContainer)
  if (page) pressButton(page.editor, { event: 'paste', form: Number(form), xml })
}
offer({ setClipBoardData }, { scriptsOnly: true })

export async function open(from: WallToWallPanel | undefined, what: Screens['editor']): Promise<ZynEditorContainer | undefined> {
  const entry = toEditorEntry(what)
  const ways = await logged('ZynEditorContainer', 'open', kinds.find(({ fits }) => fits(entry))!.load)
  if (!ways) {
    await ZynAlert.showAlert(frame.notLoaded)
    return undefined
  }
  const stored = await openStored(entry)
  if (stored === 'closed') return undefined
  const page = new ZynEditorContainer(from, entry, ways, stored, what.beside && onTablet())
  void openRecord(page.editor)
  return page
}
