/*
 * Draws a page that tells who has looked at a document and for how long, with a search over the
 * users and a second level for the viewings of one of them. The constructor draws the waiting
 * state, and load() asks the server and puts the answer or the refusal in its place. Presses and
 * typing change a private field and then call #draw, which derives the whole page from the fields.
 * The edition's right to tell activities decides about the order by time and about the details
 * shown.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import searchDrawing from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { initialsOf, showPicture } from '../../../../kit/popups/showPicture.ts'
import { writeDate } from '../../../../kit/texts/dates.ts'
import { hasWords, readWords } from '../../../../kit/texts/plainText.ts'
import { profileImagePath } from '../../../../wire/documents/profileImage.ts'
import { type DocumentUsage, type DocumentUser, documentUsage, type Viewing } from '../../../../wire/documents/usage.ts'
import { drawFailure } from '../../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../../core/texts.ts'
import { text } from '../../texts.ts'
import { hostOf } from '../documentAddress.ts'
import { leaveForm } from '../openForm.ts'
import { durationText } from './durationText.ts'
import type { ZynUsagePlugin } from './ZynUsagePlugin.ts'

/**
 * Users exist only in the kind "usage", so the other two must be dealt with before state.usage is
 * read.
 */
type State = { kind: 'loading' } | { kind: 'refused'; message: string } | { kind: 'usage'; usage: DocumentUsage }

const clock = (time: number): string => writeDate(new Date(time), frame.timeWithSeconds)
/**
 * Adds up the lengths of the viewings, whose times are in milliseconds: one of 65 seconds and one
 * of 20 give 85000, written as "1 mins 25 secs". Without viewings the sum is 0.
 */
const runTime = (viewings: readonly Viewing[]): string => durationText(viewings.reduce((sum, { start, end }) => sum + end - start, 0))
/**
 * Without viewings this is -Infinity: good enough for sorting, where such a user comes last, but
 * not a time that can be written.
 */
const latest = (viewings: readonly Viewing[]): number => Math.max(...viewings.map(({ start }) => start))
/**
 * Sorts a copy, since the lists belong to the reply and are drawn from again.
 */
const newestFirst = <One>(all: readonly One[], time: (one: One) => number): One[] => [...all].sort((one, other) => time(other) - time(one))

/** The users of a document; a press on one leads to each time that he has looked at it. */
export class UsageForm {
  readonly element = Object.assign(document.createElement('div'), { className: 'dialog-page viewDocPopupPnl', role: 'dialog' })
  #state: State = { kind: 'loading' }
  #search = ''
  /** Whose run time is shown below his name. */
  #unfolded?: DocumentUser
  #user?: DocumentUser
  /** Made once: pictures come late, and stay. */
  readonly #pictures = new Map<string, HTMLElement>()

  constructor(private readonly plugin: ZynUsagePlugin) {
    this.element.ariaLabel = text.usage
    // While one user's viewings are shown, a cancel event leads back to the list and its default
    // is prevented. In the list itself it passes untouched.
    this.element.addEventListener('cancel', (event) => {
      if (!this.#user) return
      event.preventDefault()
      this.#show()
    })
    this.#draw()
  }

  /**
   * Also runs again from the failure notice, so it returns to the waiting state first. It must not
   * be awaited for the element: that is drawn already.
   */
  async load(): Promise<void> {
    const { edition, settings } = this.plugin
    this.#state = { kind: 'loading' }
    this.#draw()
    const answer = await edition.ask(documentUsage, { id: settings.documentIds }, { server: hostOf(this.plugin), busy: false })
    // Not each kind of failure brings a message; one without it is shown with an empty text.
    this.#state =
      answer.kind === 'reply'
        ? { kind: 'usage', usage: answer.reply }
        : { kind: 'refused', message: 'message' in answer ? answer.message : '' }
    this.#draw()
  }

  /**
   * Without a user it returns to the list. The unfolded row closes either way, while the search
   * stays, so that the list comes back as it was filtered.
   */
  #show(user?: DocumentUser): void {
    this.#user = user
    this.#unfolded = undefined
    this.#draw()
  }

  #draw(): void {
    const user = this.#user
    // The name is known only from the reply. Until then it is an empty string, and the heading
    // below it is left out.
    const name = this.#state.kind === 'usage' ? this.#state.usage.document : ''
    const back = user
      ? html`<button type="button" class="button viewBackButton icon-back" aria-label=${text.back} @click=${() => this.#show()}>${icon(chevronLeft)}</button>`
      : html`<button type="button" class="button viewDocCnclLbl" @click=${() => leaveForm(this.element)}>${text.cancel}</button>`
    render(
      html`<div class="outerHeader"><div class="header headerPanel three-columns">${back}<h1 class="titleLabel viewDocTitleLbl">${user ? user.name : text.usage}</h1><span></span></div></div>
        <div class="contents viewDocContentPnl">${name && html`<p class="list-head" id="fileName">${name}</p>`}${this.#drawContent()}</div>`,
      this.element,
    )
  }

  /**
   * The order of the checks matters: waiting and refusal come before anything that needs the
   * reply, and a chosen user comes before the list.
   */
  #drawContent(): Content {
    const state = this.#state
    if (state.kind === 'loading') return html`<p class="empty" role="status">${text.loading}</p>`
    if (state.kind === 'refused') return drawFailure(state.message, () => void this.load())
    if (this.#user) return this.#drawViewings(this.#user.viewings)
    const { users } = state.usage
    if (!users.length) return html`<p class="empty">${text.nobody}</p>`
    const words = readWords(this.#search)
    const found = users.filter(({ name }) => hasWords(name, words))
    // Without that right the users stay in the order of the reply, and no time of a last viewing
    // is given away by their places.
    const sorted = this.plugin.edition.can.tellActivities ? newestFirst(found, ({ viewings }) => latest(viewings)) : found
    return html`<label class="search searchPanel">${icon(searchDrawing)}<input id="search-text-area" type="search" maxlength="60" placeholder="Search users"
        aria-label=${text.searchUsers} .value=${this.#search} @input=${({ target }: Event) => this.#find((target as HTMLInputElement).value)}></label>
      <div class="list maincontentPanel">${sorted.map((user) => this.#drawUser(user))}</div>`
  }

  #find(typed: string): void {
    this.#search = typed
    this.#draw()
  }

  #drawUser(user: DocumentUser): TemplateResult {
    const { id, name, viewings } = user
    // Compared as an object, not by id: the users are those of the one reply kept in the state.
    const isOpen = user === this.#unfolded
    const time = runTime(viewings)
    // The check for viewings keeps the -Infinity of latest() away from writeDate.
    const last = this.plugin.edition.can.tellActivities && viewings.length > 0
    // Only one field remembers the open row, so unfolding one user folds up the one before.
    const unfold = (): void => {
      this.#unfolded = isOpen ? undefined : user
      this.#draw()
    }
    // The attribute TOTAL_TIME carries the plain sum in milliseconds, beside the written text in
    // the row.
    return html`<div class="mainFeedData singleFeedData counted" USER_ID=${id} USER_NAME=${name} TOTAL_TIME=${viewings.reduce((sum, { start, end }) => sum + end - start, 0)}>
      <button type="button" class="row" @click=${() => this.#show(user)}>${this.#picture(user)}
        <span class="userDetail"><strong class="userName">${name || id}</strong><small class="time">${time}${
          last ? html` · ${writeDate(new Date(latest(viewings)), `dd-MM-yyyy ${frame.timeOfDay}`)}` : nothing
        }</small>${isOpen ? html`<small>${text.runTime} : ${time}</small>` : nothing}</span></button>
      <button type="button" class="button arrow ${isOpen ? 'up' : 'down'}" summary=${Number(isOpen)} aria-expanded=${isOpen}
        aria-label="${text.runTime}: ${name || id}" @click=${unfold}>${icon(chevronDown)}</button>
    </div>`
  }

  #drawViewings(viewings: readonly Viewing[]): TemplateResult {
    const { tellActivities } = this.plugin.edition.can
    const sorted = tellActivities ? newestFirst(viewings, ({ start }) => start) : viewings
    const draw = ({ start, end, activities }: Viewing) => html`<div class="row docDetailPnl"><span>
        <strong class="dateLbl">${writeDate(new Date(start), 'dd-MM-yyyy')}</strong>
        <small class="timeLbl">${clock(start)} to ${clock(end)}</small>
        <small>${text.runTime} : ${durationText(end - start)}</small>
        ${tellActivities && activities.length ? drawActivities(activities) : nothing}
      </span></div>`
    return html`<div class="list">${sorted.map(draw)}</div>`
  }

  /**
   * Gives back the same element at each redraw, so typing in the search doesn't ask for the
   * pictures again. They are kept by user id, and the initials come from the id where there is no
   * name.
   */
  #picture({ id, name }: DocumentUser): HTMLElement {
    const known = this.#pictures.get(id)
    if (known) return known
    const mark = Object.assign(document.createElement('span'), { className: 'mark imageId' })
    showPicture(mark, initialsOf(name || id), hostOf(this.plugin) + profileImagePath(id), 'feedUserIcon')
    this.#pictures.set(id, mark)
    return mark
  }
}

/**
 * A constant below the class will do, as it is read only when viewings are drawn, after the module
 * has run.
 */
const drawActivities = (activities: Viewing['activities']): TemplateResult =>
  html`<details><summary class="header">${text.activities}</summary>${activities.map(({ name, at }) => html`<p>${name} : ${clock(at)}</p>`)}</details>`
