/*
 * Edits a group, new or existing, in a form with three tabs that all work on one GroupDraft.
 * editGroup fetches the members first and builds the draft; the tabs change it in place, and
 * saving checks it, sends it and tells the caller through `changed`. The form's own `closed`
 * signal ends what the tabs have started.
 */
import { saveGroup } from '../../../wire/social/groupEditing.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { groupMembers } from '../../../wire/social/members.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { change } from '../../core/requests/change.ts'
import { drawAbout } from '../people/drawAbout.ts'
import { EditForm } from '../people/EditForm.ts'
import { MemberList } from '../people/MemberList.ts'
import { text } from '../texts.ts'
import { drawSettings } from './drawSettings.ts'
import { GroupDraft } from './GroupDraft.ts'
import { moderatorBox } from './moderatorBox.ts'

/** Hears the group as it is now; or nothing, where only the server's list tells. */
type Changed = (group?: Group) => void

/** Where its owner says what a group is, who belongs to it, and what holds there. */
export class ZynGroupPanel {
  readonly #form: EditForm

  constructor(
    private readonly draft: GroupDraft,
    private readonly changed: Changed,
  ) {
    // The tabs name `members` and `moderator`, which are made further down because they need the
    // form's signal. So EditForm must not call a `draw` while it is being constructed.
    this.#form = new EditForm({
      title: draft.before?.name ?? text.newGroup,
      tabs: [
        { title: text.group, draw: () => this.#drawAbout() },
        { title: text.members, draw: () => members.element },
        { title: text.settings, draw: () => drawSettings(draft, moderator) },
      ],
      isChanged: () => draft.isChanged,
      save: () => this.#save(),
    })
    const until = this.#form.closed
    const members = new MemberList(draft.members, { title: text.addToGroup, kinds: ['U', 'C'], until })
    const moderator = moderatorBox(draft, until)
  }

  show(until: AbortSignal): void {
    this.#form.show(until)
  }

  #drawAbout() {
    const picture = { documentType: 'Group Image', record: 'GROUPIMG', chosen: () => this.#form.redraw(), until: this.#form.closed }
    return drawAbout(this.draft.group, { name: text.groupName, description: text.groupDescription }, picture)
  }

  async #save(): Promise<boolean> {
    const { draft } = this
    // Tells the reason first, then turns to the tab where it can be mended. Its false keeps the
    // form open with what was entered.
    const refuse = async (message: string, tab?: number): Promise<false> => {
      await ZynAlert.showAlert(message)
      if (tab !== undefined) await this.#form.turnTo(tab)
      return false
    }
    // This check has to come before draft.change(), which turns a name that nobody has into an
    // empty moderator.
    if (draft.findModerator() === undefined) return refuse(text.noSuchModerator, 2)
    if (!draft.group.name.trim()) return refuse(text.noGroupName, 0)
    // An existing group without changes counts as saved, and no request leaves.
    if (draft.before && !draft.isChanged) return true
    const unsure = draft.before ? text.maybeChanged : text.maybeMade
    const sent = draft.change()
    const answer = await change(saveGroup, sent, { busy: text.saving, unsure })
    if (answer.kind === 'reply') {
      // A new group has no id in the draft, so the caller hears undefined and has to fetch the
      // list.
      this.changed(draft.before && sent.group)
      return true
    }
    // The server may have saved it or not; the caller is told without a group, and the form stays
    // open below if there is a message.
    if (answer.kind === 'unknown') this.changed()
    return 'message' in answer ? refuse(answer.message) : false
  }
}

/** Opens the editor over a page: for one of the user's groups, or for a new one. */
export async function editGroup(page: WallToWallPanel, changed: Changed, group?: Group): Promise<void> {
  // For a new group nothing is asked, and the draft starts without members.
  const members = group && (await ask(groupMembers, group.id, { signal: page.left }))
  if (members && members.kind !== 'reply') {
    if ('message' in members) await ZynAlert.showAlert(members.message)
    return
  }
  new ZynGroupPanel(new GroupDraft(group, members?.reply ?? []), changed).show(page.left)
}
