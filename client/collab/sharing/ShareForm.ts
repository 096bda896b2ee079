/*
 * Draws the form that shares a post and sends what was entered. The plugin supplies the post, its
 * origin and the edition; the search field hands over one entity at a time, which #pick checks and
 * adds to the list. Nothing redraws by itself, so each change of #picked or #isSending is followed
 * by #draw. Sending leaves the form only after a reply; otherwise the entries stay and the user is
 * told why.
 */
import { html, render } from 'lit'
import forward from 'lucide-static/icons/forward.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { type Entity, isSame } from '../../../wire/social/people.ts'
import { sharePost } from '../../../wire/social/sharing.ts'
import { formEntries, leaveForm } from '../documents/openForm.ts'
import { drawGiven } from '../documents/strip/drawGiven.ts'
import { drawPicked } from '../people/drawPicked.ts'
import { ZynSearchPlugin } from '../people/ZynSearchPlugin.ts'
import { text } from '../texts.ts'
import type { ZynSharePlugin } from './ZynSharePlugin.ts'

/** The text to go with what is shared, its documents, and those who get it. */
export class ShareForm {
  readonly element = Object.assign(document.createElement('div'), {
    className: 'dialog-page asWork sharePopupPnl',
    role: 'dialog',
    ariaLabel: text.groupList,
  })
  readonly #input = Object.assign(document.createElement('textarea'), {
    id: 'shareText',
    className: 'comment-text-area descriptionTextArea',
  })
  /**
   * Aborted once the element gets its close event, which ends the search field's work with the
   * form.
   */
  readonly #closed = new AbortController()
  readonly #picker: ZynSearchPlugin
  readonly #documents?: HTMLElement
  #picked: readonly Entity[] = []
  #isSending = false

  constructor(private readonly plugin: ZynSharePlugin) {
    const { edition, shared, isFromSpace } = plugin
    this.#input.value = shared.message
    // From one's own space both users and groups can be found, otherwise groups only.
    this.#picker = new ZynSearchPlugin(edition, {
      title: isFromSpace ? text.addUserOrGroup : text.addGroup,
      kinds: isFromSpace ? ['U', 'G'] : ['G'],
      menu: isFromSpace ? 'MySpace' : '',
      server: shared.server,
      choose: (entity) => void this.#pick(entity),
      until: this.#closed.signal,
    })
    // Stays undefined without documents, and the template then leaves out the whole field.
    if (shared.documents.length) this.#documents = drawGiven(edition, shared.documents, shared.server)
    formEntries.set(this.element, this)
    this.element.addEventListener('close', () => this.#closed.abort(), { once: true })
    // The default is prevented because closing has to wait for the answer to the question in
    // #cancel.
    this.element.addEventListener('cancel', (event) => {
      event.preventDefault()
      void this.#cancel()
    })
    this.#draw()
  }

  /**
   * Compares with the message the post came with, so a text that was changed and then restored
   * counts as no entry.
   */
  get hasEntry(): boolean {
    return this.#picked.length > 0 || this.#input.value !== this.plugin.shared.message
  }

  /**
   * An arrow function in a field, so it keeps its `this` when the template passes it on as a click
   * handler.
   */
  #cancel = (): Promise<void> => {
    const mayDrop = (): Promise<boolean> => this.plugin.edition.confirm(text.discardChanges, text.discard, text.keep, true)
    return leaveEntry(this, mayDrop, () => leaveForm(this.element))
  }

  /**
   * The owner and anyone already in the list are turned down with a message, and the list stays as
   * it was. An accepted entity goes to the end of a new array.
   */
  async #pick(entity: Entity): Promise<void> {
    const { edition, isFromSpace, isOwner } = this.plugin
    if (isOwner(entity)) return edition.say(isFromSpace ? text.sameUser : text.sameGroup)
    if (this.#picked.some((one) => isSame(one, entity))) return edition.say(text.alreadyAdded)
    this.#picked = [...this.#picked, entity]
    this.#draw()
  }

  /**
   * The text area and the search field are the same nodes at each drawing, so what was typed in
   * them survives it.
   */
  #draw(): void {
    const { edition, shared } = this.plugin
    const remove = (gone: Entity): void => {
      // Comparing by identity is enough here: the rows hold the very objects from #picked, and
      // #pick lets no entity in twice.
      this.#picked = this.#picked.filter((one) => one !== gone)
      this.#draw()
    }
    const drawRow = (entity: Entity) => drawPicked(edition, entity, () => remove(entity))
    render(
      html`<div class="outerHeader"><div class="header three-columns"><span></span><h1 class="titleLabel shrHdrLbl">${text.groupList}</h1><span></span></div></div>
        <div class="contents shareContentFlwPnl"><div class="fields postCompPanel"><div class="field">${this.#input}<label for="shareText">${text.writePost}</label></div>
          ${this.#documents && html`<div class="field"><div id="shareDocuments" class="documents line showAttPnl">${this.#documents}</div><label for="shareDocuments">${shared.documents.length === 1 ? text.oneDocument : fillIn(text.countDocuments, shared.documents.length)}</label></div>`}</div>
          ${this.#picker.element}<div class="list sharelistFlwPnl">${this.#picked.map(drawRow)}</div></div>
        <div class="outerFooter"><div class="footer three-columns spaced"><button type="button" class="button shrCloseLbl" @click=${this.#cancel}>${text.cancel}</button>
          <button type="button" class="button primary shrSaveLbl" ?disabled=${this.#isSending} @click=${() => void this.#share()}>${icon(forward)} ${text.share}</button><span></span></div></div>`,
      this.element,
    )
  }

  /**
   * The flag is set before the first await, so a second tap returns at once even if the button
   * isn't drawn as disabled yet.
   */
  async #share(): Promise<void> {
    if (this.#isSending) return
    const { edition, shared } = this.plugin
    this.#isSending = true
    this.#draw()
    // The entered text has to come after the spread, or the post's original message would replace
    // it.
    const about = {
      ...shared,
      author: edition.author?.(),
      message: this.#input.value,
      with: this.#picked,
      date: writeDate(new Date(), 'hh:mm a'),
    }
    const answer = await edition.change(sharePost, about, {
      server: shared.server,
      busy: text.sharing,
      unsure: text.maybeArrived,
    })
    // Reset before the drawing below, which would otherwise leave the button disabled and allow no
    // second try.
    this.#isSending = false
    // Goes past the question about discarding that #cancel asks, since what was entered has been
    // delivered.
    if (answer.kind === 'reply') return leaveForm(this.element)
    this.#draw()
    // Nobody picked isn't checked beforehand; the user is told by the message of the answer. Kinds
    // other than these two get the general text.
    await edition.say(answer.kind === 'refused' || answer.kind === 'unknown' ? answer.message : text.notShared)
  }
}
