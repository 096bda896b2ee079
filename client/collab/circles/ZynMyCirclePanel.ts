/*
 * Shows the user's own list of colleagues and circles, and lets him add to it, select from it and
 * delete what is selected. Loading fills #entries, and draw builds the page and the footer from
 * #state, #entries and #chosen whenever the panel is refreshed. Picks from the search field go
 * through #join and deletions through #delete; both end in #change, which sends them to the server
 * and then loads the list anew. Nothing is added or removed locally, so what is shown comes from
 * the latest answer.
 */
import { html, type TemplateResult } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { repeat } from 'lit/directives/repeat.js'
import check from 'lucide-static/icons/check.svg?raw'
import ellipsis from 'lucide-static/icons/ellipsis.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import user from 'lucide-static/icons/user.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { type CircleEntry, changeOwnList, circleList, lookAtSpace } from '../../../wire/social/circles.ts'
import { type Entity, isSame } from '../../../wire/social/people.ts'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { change } from '../../core/requests/change.ts'
import { session } from '../../core/session.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { groupMark } from '../groups/groupMark.ts'
import { isMe } from '../groups/rights.ts'
import { ZynSearchPlugin } from '../people/ZynSearchPlugin.ts'
import { ZynMySpace } from '../posts/ZynMySpace.ts'
import { text } from '../texts.ts'
import { editCircle } from './CircleEditor.ts'

type State = { kind: 'loading' } | { kind: 'entries' } | { kind: 'failed'; message: string }

const mostSuggested = 6
/**
 * A person doesn't count as own, whatever owner holds; this decides who gets the edit button and
 * which question #delete asks.
 */
const isOwn = ({ kind, owner }: CircleEntry): boolean => kind === 'C' && isMe(owner)

/** The colleagues whom the user has put into his list, and circles of them. */
export class ZynMyCirclePanel extends WallToWallPanel {
  #state: State = { kind: 'loading' }
  #entries: readonly CircleEntry[] = []
  /**
   * Replaced as a whole and not changed in place, so #delete can keep hold of the selection it has
   * asked about.
   */
  #chosen: readonly CircleEntry[] = []
  readonly #picker: ZynSearchPlugin
  #isAdding = false
  /**
   * Number of the latest request for the list. With two under way, the first holds 1 and finds 2
   * here when its answer comes, so that answer is dropped.
   */
  #loads = 0

  constructor(from?: WallToWallPanel) {
    super(text.myCircle, from)
    const choose = (entity: Entity): void => void this.#join(entity)
    // The picker offers people and circles alike; whether a pick may be added is decided in #join.
    this.#picker = new ZynSearchPlugin(mainEdition, {
      title: text.addToList,
      kinds: ['U', 'C'],
      isInBar: true,
      most: mostSuggested,
      server: '',
      choose,
      until: this.left,
    })
    this.addSubHeader(this.#picker.element)
    void this.load()
  }

  /** Asks for the list, also after each change. Until it has come the old one stays. */
  async load(): Promise<void> {
    const place = ++this.#loads
    // After a failure the placeholder takes the place of the message at once, so that a retry can
    // be seen to have begun.
    if (this.#state.kind === 'failed') this.#show({ kind: 'loading' })
    const answer = await ask(circleList, undefined, { busy: false, signal: this.left })
    // An answer that comes late tells of the list as it was.
    if (this.left.aborted || place !== this.#loads) return
    // Of an old list nobody knows whether it still holds.
    this.#entries = answer.kind === 'reply' ? answer.reply : []
    // Selected entries are looked up again among the new ones: with A and B selected and B
    // deleted, A stays selected, with its new data. After a failure #entries is empty, so the
    // selection and its footer go too.
    this.#chosen = this.#entries.filter((entry) => this.#isChosen(entry))
    // Not all kinds of failure carry a message; those without one get the general text.
    if (answer.kind === 'reply') this.#show({ kind: 'entries' })
    else this.#show({ kind: 'failed', message: 'message' in answer ? answer.message : text.notLoaded })
  }

  #show(state: State): void {
    this.#state = state
    this.refresh()
  }

  /**
   * Compares with isSame and not by reference, since each load brings new objects for the same
   * entries.
   */
  #isChosen = (entry: CircleEntry): boolean => this.#chosen.some((one) => isSame(one, entry))

  #choose(chosen: readonly CircleEntry[]): void {
    this.#chosen = chosen
    this.refresh()
  }

  override get makesWay(): boolean {
    return true
  }

  protected draw(): Content {
    // The footer depends on the selection, so it is set anew with each drawing, also to null when
    // nothing is selected.
    this.setFooter(this.#changeFooter())
    const state = this.#state
    if (state.kind === 'loading')
      return html`<div class="faces" aria-busy="true">${[1, 2, 3].map(() => html`<span class="mark skeleton"></span>`)}</div>`
    if (state.kind === 'failed') return drawFailure(state.message, () => void this.load())
    const add = html`<button type="button" class="button primary afloat addButtonStyle" title=${text.addNew}
      @click=${() => void editCircle(this, () => void this.load())}>${icon(plus)} ${text.newPost}</button>`
    // The key joins kind and id, so a person and a circle with the same id are kept apart. The
    // button for a new circle gives way to the footer while something is selected.
    return html`${
      this.#entries.length
        ? html`<div class="faces cntntFlwPnl">${repeat(
            this.#entries,
            ({ kind, id }) => `${kind} ${id}`,
            (entry) => this.#displayEntity(entry),
          )}</div>`
        : html`<p class="empty">${text.noCircles}</p>`
    }${this.#chosen.length ? null : add}`
  }

  #displayEntity(entry: CircleEntry): TemplateResult {
    const { kind, id, name, image } = entry
    const isChosen = this.#isChosen(entry)
    // A second click takes the entry out again; both ways build a new array.
    const toggle = (): void => this.#choose(isChosen ? this.#chosen.filter((one) => !isSame(one, entry)) : [...this.#chosen, entry])
    // guard builds the picture again only if id, name or image differ, so selecting an entry
    // leaves its picture as it is.
    return html`<button type="button" class="sublistFlwPnl" title=${name} aria-pressed=${isChosen} @click=${toggle}>${guard(
      [id, name, image],
      () => (kind === 'U' ? mainEdition.drawPerson(id, name) : groupMark(entry, 'mark square')),
    )}${isChosen ? html`<span class="mark selectImage">${icon(check)}</span>` : null}<span class="cntntListLbl">${name}</span></button>`
  }

  /** What can be done with what is selected: with several, or with what others own, only one thing. */
  #changeFooter(): Content {
    const count = this.#chosen.length
    if (!count) return null
    const remove = { text: text.delete, icon: icon(trash), style: 'bad', run: () => void this.#delete() }
    // currentTarget has to be read while the click is being handled, as the browser clears it
    // afterwards.
    const more = ({ currentTarget }: Event): void => new PopupOptions(text.moreActions, [remove]).show(this.left, currentTarget as Element)
    // Falsy for several entries and also for a single circle of someone else's; in both cases
    // deleting becomes the main button. Otherwise it moves into the popup behind the main action.
    const first = count === 1 && this.#drawFirst(this.#chosen[0]!)
    return html`<div class="three-columns">
      <button type="button" class="button" aria-label=${fillIn(text.chooseNone, count)} @click=${() => this.#choose([])}>${icon(x)} ${count}</button>
      ${
        first
          ? html`${first}<button type="button" class="button" aria-label=${text.moreActions} @click=${more}>${icon(ellipsis)}</button>`
          : html`<button type="button" class="button primary danger deleteButtonCircle" title=${text.delete} @click=${remove.run}>${icon(trash)} ${text.delete}</button><span></span>`
      }
    </div>`
  }

  #drawFirst(entry: CircleEntry): TemplateResult | undefined {
    if (entry.kind === 'U')
      return html`<button type="button" class="button primary viewButton" title=${text.view} @click=${() => this.#viewCircleData(entry)}>${icon(user)} ${text.view}</button>`
    // Undefined tells #changeFooter that there is nothing to offer here but deleting.
    if (!isOwn(entry)) return undefined
    const modify = (): void => void editCircle(this, () => void this.load(), entry.id)
    return html`<button type="button" class="button primary modifyButton" title=${text.edit} @click=${modify}>${icon(pencil)} ${text.modify}</button>`
  }

  /** Each person has a page of his own. */
  #viewCircleData({ id, name }: CircleEntry): void {
    // The visit is reported without waiting for the answer or looking at it, so the page opens
    // even if that fails.
    void ask(lookAtSpace, id, { busy: false })
    new ZynMySpace(name, this, id, name).enter()
  }

  /** Takes a colleague or a circle into the list. */
  async #join(entity: Entity): Promise<void> {
    if (entity.kind === 'U' && isMe(entity.id)) return ZynAlert.showAlert(text.sameCircle)
    if (this.#entries.some((one) => isSame(one, entity))) return ZynAlert.showAlert(text.inCircle)
    // A pick made while another one is being saved is dropped, not queued.
    if (this.#isAdding) return
    this.#isAdding = true
    await this.#change('add_entities', [entity])
    this.#isAdding = false
  }

  async #delete(): Promise<void> {
    // Kept from before the question: the selection may change while it is open, and what is
    // deleted must be what was named in it.
    const chosen = this.#chosen
    const names = chosen.map(({ name }) => name).join('\n')
    // One circle of his own among the selected entries is enough for the question about
    // dissolving.
    const question = chosen.some(isOwn) ? text.dissolveQuestion : text.leaveQuestion
    if (await ZynAlert.confirmLoss(`${question}\n${names}`, text.delete, text.cancel)) await this.#change('delete_entities', chosen)
  }

  async #change(what: 'add_entities' | 'delete_entities', entities: readonly Entity[]): Promise<void> {
    const manner = { busy: text.saving, signal: this.left, unsure: text.maybeChanged }
    const answer = await change(changeOwnList, { user: session.user.userID, entities, change: what }, manner)
    // After an unknown outcome the server may have made the change, so the list is asked for then
    // too. With other failures the list and the selection stay, and the user can try again.
    if (answer.kind === 'reply' || answer.kind === 'unknown') await this.load()
    // Comes after the loading, so the message appears over the list as it now is.
    if ('message' in answer) await ZynAlert.showAlert(answer.message)
  }
}
