/*
 * Lists the user's groups and leads into the feed of each. The constructor starts getTree, which
 * fetches through knownGroups, sets the state and redraws; draw then picks waiting rows, a failure
 * with another try, or the list. The groups themselves stay in knownGroups, shared with other
 * code, and the panel holds only how far loading has come. After a successful answer a wanted
 * group, or the only one, may open at once.
 */
import { html } from 'lit'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { ZynTouchEntry } from '../../core/frame/gestures/ZynTouchEntry.ts'
import { drawFailure, drawWaiting } from '../../core/frame/lists/drawEmpty.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { GivenDocument } from '../posts/WriteBox.ts'
import { ZynMobileCollabFeedDetailPanel } from '../posts/ZynMobileCollabFeedDetailPanel.ts'
import { text } from '../texts.ts'
import { groupMark } from './groupMark.ts'
import { allGroups, fetchGroups, shownGroups } from './knownGroups.ts'
import { isOwner } from './rights.ts'
import { editGroup } from './ZynGroupPanel.ts'

/** A group to open as soon as the list has come, with what is to be shared there. */
interface WantedGroup {
  /**
   * The id, compared with those of the fetched groups.
   */
  group: string
  documents: readonly GivenDocument[]
  /** No way leads from it to the others. */
  isAlone?: boolean
}

type State = { kind: 'loading' } | { kind: 'groups' } | { kind: 'failed'; message: string }

/** Who has one group only needn't choose it, the first time. */
let wasHere = false

/** The groups to which the user belongs. */
export class ZynColaboratePanel extends WallToWallPanel {
  #state: State = { kind: 'loading' }
  #wanted?: WantedGroup

  /**
   * The wanted group must be stored before getTree starts, which reads it once the answer is
   * there.
   */
  constructor(from?: WallToWallPanel, wanted?: WantedGroup) {
    super(text.myGroups, from)
    this.#wanted = wanted
    void this.getTree()
  }

  /** Asks for the list, also after one of its groups has changed. */
  async getTree(): Promise<void> {
    // Only a failure gives way to the waiting rows; a list already on show stays in place while it
    // is fetched again.
    if (this.#state.kind === 'failed') this.#show({ kind: 'loading' })
    const answer = await fetchGroups(this.left)
    // The user has left the page: nothing may be drawn or opened any more.
    if (this.left.aborted) return
    if (answer.kind === 'reply') this.#show({ kind: 'groups' })
    else this.#show({ kind: 'failed', message: 'message' in answer ? answer.message : text.notLoaded })
    // After a failure the wanted group is kept, so that a later try that succeeds still opens it.
    if (answer.kind === 'reply') await this.#openWanted()
  }

  #show(state: State): void {
    this.#state = state
    this.refresh()
  }

  async #openWanted(): Promise<void> {
    const [only, ...others] = allGroups()
    const wanted = this.#wanted
    // Taken out before it is used, or each later getTree, such as the one after an edit, would
    // open it again.
    this.#wanted = undefined
    if (wanted) {
      // Looks through allGroups, not shownGroups, so a group that the list leaves out can be
      // opened too.
      const group = allGroups().find(({ id }) => id === wanted.group)
      if (group && wanted.isAlone) new ZynMobileCollabFeedDetailPanel(undefined, group).enter()
      else if (group) this.openGroup(group, wanted.documents)
      else await ZynAlert.showAlert(text.noSuchGroup)
    } else if (only && !others.length && !wasHere) this.openGroup(only)
    // Set whichever way was taken, and for all panels to come: the shortcut for a single group
    // works at the first loaded list only.
    wasHere = true
  }

  openGroup(group: Group, documents: readonly GivenDocument[] = []): void {
    new ZynMobileCollabFeedDetailPanel(this, group, documents).enter()
  }

  override get makesWay(): boolean {
    return true
  }

  protected draw(): Content {
    const state = this.#state
    if (state.kind === 'loading') return drawWaiting(3, { mark: 'mark big' })
    if (state.kind === 'failed') return drawFailure(state.message, () => void this.getTree())
    // Read anew at each drawing, so what noteGroup has changed shows at the next refresh.
    const groups = shownGroups()
    return html`${
      groups.length
        ? html`<div class="list">${groups.map((group) => this.#drawRow(group))}</div>`
        : html`<p class="empty">${text.noGroups}</p>`
    }<button type="button" class="button primary afloat addButtonStyle" title=${text.addNew} @click=${() => void editGroup(this, () => void this.getTree())}>${icon(plus)} ${text.newPost}</button>`
  }

  #drawRow(group: Group): Node {
    const { name, description, isActive } = group
    // The mark for a resting group is for its owner only, and the dot comes only when a
    // description follows it.
    const words = html`${groupMark(group, 'mark big groupPnlImg')}<span><strong class="Zynfavourite-list ZynGroupName-list">${name}</strong>
      <small>${isActive || !isOwner(group) ? null : html`<em>${text.inactive}</em>${description && ' · '}`}${description}</small></span>`
    const { element } = new ZynTouchEntry(words, () => this.openGroup(group))
    element.classList.add('row')
    element.classList.toggle('away', !isActive)
    return element
  }
}
