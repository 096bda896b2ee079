/*
 * Draws the records of one object that are linked to a document, and takes every change to them to
 * the server. The links live in the shared Association, which outlasts this element; here is only
 * a status that tells how the last exchange ended. load() fills the Association through
 * takeLinked(), render() reads it, and onDone() sends its update and goes back to the objects.
 * Association is no reactive state, so whoever changes its links from here has to ask for a
 * redraw.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import alert from 'lucide-static/icons/circle-alert.svg?raw'
import filePlus from 'lucide-static/icons/file-plus.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { unlessEnded } from '../../../kit/within.ts'
import { type AssociationObject, linkedTransactions, updatePageInfo } from '../../../wire/fieldForce/associations.ts'
import { askServer, changeAtServer, type HostChange } from '../../host/askServer.ts'
import { drawFailure, spinner } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { fillLayout } from '../../host/lookups/fillLayout.ts'
import { openPophelp } from '../../host/lookups/openPophelp.ts'
import { mayDrop } from '../../host/messages.ts'
import { nameOf } from '../library/groupContents.ts'
import { getPageCountFromPageSequence, pageKind } from '../pageView/pageInfo.ts'
import type { Association, TransactionObject } from './Association.ts'
import { AssociationFeedComponent } from './AssociationFeedComponent.ts'
import { AssociationHeaderComponent } from './AssociationHeaderComponent.ts'
import { addTransaction, linkTransaction, objectName } from './linkTransaction.ts'

/**
 * Goes with a sending whose outcome is open: handed to changeAtServer, and added by load() where
 * asking again fails too.
 */
const mayBeSaved = 'The links may have been saved all the same.'

/**
 * "not loaded" puts a failure with a retry in place of the list; "not sent" and "unknown" keep the
 * list and stand above it as a banner.
 */
type Status = { kind: 'ready' } | { kind: 'not loaded' | 'not sent' | 'unknown'; message: string }

/** The records of one object that have pages of the document, and the ways to link others. */
@customElement('associate-transaction')
export class AssociateTransactionComponent extends HostElement {
  @input(undefined, { attribute: false }) association!: Association
  @input(undefined, { attribute: false }) closePanel!: () => void
  @state() private status: Status = { kind: 'ready' }

  /**
   * enter() sets it before it shows this screen, so it is there for as long as the element is
   * drawn.
   */
  private get object(): AssociationObject {
    return this.association.assocObject!
  }

  protected override firstUpdated(): void {
    const { association, object } = this
    this.follow(association.booked$, (tranId) => {
      // A BehaviorSubject tells its value at once, and that is empty until something was booked.
      if (!tranId) return
      // Emptied before linking, else the next element that follows it would link the same record
      // again.
      association.booked$.next('')
      void linkTransaction(association, object, tranId, this.redraw)
    })
    // Soon its user will look at the pages. Why there are none he is told there.
    if (pageKind(association.content)) association.pages().then(this.redraw, () => {})
    // Back from choosing pages the Association is still loaded and isn't asked for again, unless a
    // sending is still open.
    if (!association.isLoaded || association.isUnsure) void this.load()
  }

  private readonly load = async (until = this.association.until): Promise<void> => {
    const { association, object } = this
    const { docId, docType } = association.content
    // Without the failure the spinner is drawn while it asks. The banners stay, as their links
    // aren't settled yet.
    if (this.status.kind === 'not loaded') this.status = { kind: 'ready' }
    const answer = await askServer(linkedTransactions, { docId, docType, refSer: object.ref_ser }, until)
    // Its user may have entered another object meanwhile, whose list this answer would replace.
    if (association.assocObject !== object) return
    if (answer.kind === 'reply') {
      association.takeLinked(answer.reply)
      // takeLinked() drops the entries that the server has with the same pages. What is left after
      // a lost answer didn't arrive, so "unknown" becomes "not sent".
      this.status = this.status.kind === 'unknown' && association.hasEntry ? { kind: 'not sent', message: '' } : { kind: 'ready' }
    } else if (association.isUnsure) this.status = { kind: 'unknown', message: `${answer.message} ${mayBeSaved}` }
    else this.status = { kind: 'not loaded', message: answer.message }
  }

  private readonly redraw = (): void => this.requestUpdate()

  private readonly choose = (): void => {
    const { association, object } = this
    openPophelp({
      dataSource: objectName(object),
      filterName: object.title,
      wanted: { column: object.trand_id_col, isNamed: true },
      until: association.until,
      // An empty choice has no id, and nothing is linked.
      choose: ([id]) => void (id && linkTransaction(association, object, id, this.redraw)),
    })
  }

  /**
   * Back and Cancel both lead here.
   */
  private readonly abort = (): Promise<void> => leaveEntry(this.association, mayDrop, () => this.leave())

  /**
   * Without the list hasEntry is false, so closing the screens afterwards has nothing to ask
   * about.
   */
  private leave(): void {
    this.association.selectedTranObjects = []
    this.association.show('assocObjects')
  }

  /**
   * Sends what the server doesn't know yet. Where it can't take that, everything stays for another try. The window waits for it: what its
   * user changed meanwhile would be gone with the answer.
   */
  private readonly onDone = async (): Promise<void> => {
    const { association } = this
    // What has arrived before would be linked twice.
    if (association.isUnsure) await busy('Loading...', this.load, endingWith(association.until))
    // Still no answer: load() has set the banner, and sending now could link twice.
    if (association.isUnsure) return
    if (!association.hasEntry) return this.leave()
    const answer = await busy('Saving...', (until) => this.send(until), endingWith(association.until))
    if (answer.kind === 'reply') return this.leave()
    // With isTold the banner keeps to its own words.
    const message = answer.isTold ? '' : answer.message
    // This takes away the Remove buttons and makes the next Done ask before it sends.
    association.isUnsure = answer.kind === 'unknown'
    this.status = { kind: association.isUnsure ? 'unknown' : 'not sent', message }
    if (!association.isUnsure) return
    // Asks at once what has arrived. If all did, the screen is left; if something didn't, it
    // becomes "not sent"; without an answer it stays "unknown".
    await this.load()
    // All has arrived: else the press would seem to have done nothing.
    if (this.isConnected && !association.isUnsure && !association.hasEntry) this.leave()
  }

  /** Which pages belong to a new link only the file can say, where the server doesn't know it yet. */
  private async send(until: AbortSignal): Promise<HostChange<void>> {
    const { association } = this
    // A new link to a pdf of unknown length has an empty sequence. Once the file is read, pages()
    // gives it all pages, such as 1-2. If reading fails, the link is sent without pages.
    if (pageKind(association.content) === 'pdf' && !association.pageNames)
      await unlessEnded(
        until,
        association.pages().catch(() => {}),
      )
    // Set before the answer, since a sending whose answer is lost may have changed the links too.
    association.hasSent = true
    // The update is read only here, after the wait, so that it has the pages just noted. It isn't
    // undefined, as onDone() has checked hasEntry.
    return changeAtServer(updatePageInfo, association.update!, mayBeSaved, until)
  }

  private removePnlHandler(one: TransactionObject): void {
    this.association.unlink(one)
    this.redraw()
  }

  /**
   * Until the links are loaded there is no confirm, and so no footer with Done.
   */
  protected override render(): TemplateResult {
    const { association, object, status, closePanel } = this
    const { selectedTranObjects: linked, isLoaded } = association
    return AssociationHeaderComponent({
      title: object.title,
      about: 'Linked to',
      subtitle: nameOf(association.content),
      closePanel,
      back: this.abort,
      confirm: isLoaded ? () => void this.onDone() : undefined,
      content:
        status.kind === 'not loaded'
          ? drawFailure(status.message, () => void this.load())
          : !isLoaded
            ? spinner
            : html`${status.kind === 'ready' ? nothing : drawNotSent(status)}${this.drawWays()}
              <h2 class="list-head">${linked.length ? `Linked · ${linked.length}` : 'Nothing is linked yet'}</h2>
              <div class="list">${linked.map((one) => this.drawLinked(one))}</div>`,
    })
  }

  /**
   * A chosen record is linked at once; a new one comes later through booked$.
   */
  private drawWays(): TemplateResult {
    const { association, object } = this
    const way = (drawing: string, title: string, subtitle: string, open: () => void): TemplateResult =>
      AssociationFeedComponent({ icon: icon(drawing), title: html`<strong>${title}</strong>`, subtitle, details: icon(chevronRight), open })
    return html`<nav class="list" aria-label="Link another">
      ${way(search, 'Link an existing one', 'Search by number or name', this.choose)}
      ${way(filePlus, 'Link a new one', 'Begins with what the document says', () => void addTransaction(association, object))}
    </nav>`
  }

  private drawLinked(one: TransactionObject): TemplateResult {
    const { content, pageNames, isUnsure } = this.association
    const { detail, pageInfo, action } = one
    const count = getPageCountFromPageSequence(content, pageInfo.selectedPages)
    const hasPages = pageKind(content) !== undefined
    // The document's row may know fewer pages than a link has: with 1 page there and 1-2 linked it
    // says "2 of 2", not "2 of 1". Where both are 0 a dash is drawn.
    const all = Math.max(pageNames?.length ?? content.docPages, count)
    const row = AssociationFeedComponent({
      title: html`${fillLayout(detail.template, detail)}${action === 'I' ? html`<small><em class="good">New</em></small>` : nothing}`,
      details: hasPages
        ? html`<span class="amount"><strong>${all ? `${count} of ${all}` : count || '–'}</strong><small>pages</small></span>`
        : nothing,
      open: hasPages ? () => this.association.choosePages(one) : undefined,
    })
    // Only a link made here can be removed, and only while it can't have reached the server.
    return html`<div class="counted">${row}${
      action === 'I' && !isUnsure
        ? html`<button type="button" class="button" aria-label="Remove" @click=${() => this.removePnlHandler(one)}>${icon(x)}</button>`
        : nothing
    }</div>`
  }
}

/**
 * The message may be empty; the words around it make sense without it.
 */
const drawNotSent = ({ kind, message }: { kind: string; message: string }): TemplateResult =>
  html`<div class="banner bad" role="alert">${icon(alert)}<span><strong>${kind === 'unknown' ? 'No answer came.' : 'The links weren’t saved.'}</strong> ${message} They are still here. Press Done to try again.</span></div>`
