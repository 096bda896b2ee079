/*
 * Shows one group's posts with a header drawn from the group, and decides by right and layout how
 * one writes there. The constructor and every later edit go through #show, which replaces the
 * group, redraws title and header, and keeps, makes or drops the write box. Editing leads from the
 * header button through the group panel to the list of known groups, and from there back to #show
 * and a refresh.
 */
import { html } from 'lit'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import video from 'lucide-static/icons/video.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { openScreen } from '../../core/screens.ts'
import { groupMark } from '../groups/groupMark.ts'
import { allGroups, fetchGroups, noteGroup } from '../groups/knownGroups.ts'
import { isOwner, mayPost } from '../groups/rights.ts'
import { editGroup } from '../groups/ZynGroupPanel.ts'
import { offerMeeting } from '../meetings/offerMeeting.ts'
import { text } from '../texts.ts'
import { isLarge } from './Posts.ts'
import { PostsPage } from './PostsPage.ts'
import { type GivenDocument, WriteBox } from './WriteBox.ts'

/** A group: what its members have written, and the box in which one writes. */
export class ZynMobileCollabFeedDetailPanel extends PostsPage {
  constructor(
    from: WallToWallPanel | undefined,
    public group: Group,
    documents: readonly GivenDocument[] = [],
  ) {
    super(group.name, from, { group: group.id })
    // The box is handed over as a function, so its documents are taken in only if #show finds that
    // a box is needed.
    this.#show(group, () => new WriteBox(group, this.posts, this.left, this.posted, documents))
    if (documents.length && !mayPost(group)) void ZynAlert.showAlert(text.othersWrite)
    // Reads this.group at the press, so a meeting is offered to the group as last edited.
    this.footButtons = [{ title: text.meeting, drawing: video, press: (button) => offerMeeting(this.group, this.left, button) }]
  }

  /** What follows from the group: its header, and who writes. What is being written stays. */
  #show(group: Group, begin: () => WriteBox): void {
    this.group = group
    this.setTitle(group.name)
    this.setHeaderAt(drawTopic(group), 3)
    const isBrowser = isLarge(false)
    const write =
      mayPost(group) && isBrowser
        ? html`<button type="button" class="button addButton" @click=${() => this.#write()}>${text.newPost}</button>`
        : null
    const edit = isOwner(group)
      ? html`<button type="button" class="button grpEditLbl" aria-label=${text.editGroup} @click=${() => this.#edit(begin)}>${icon(pencil)}</button>`
      : null
    // With only one button the wrapping span is left out; with neither, null is set as the header.
    this.setHeader(write && edit ? html`<span class="buttons">${write}${edit}</span>` : (write ?? edit))
    // A box with an entry stays even if the right to post is gone or the layout has become large.
    // Without an entry it exists only for who may post in the small layout.
    if (this.writeBox?.hasEntry || (mayPost(group) && !isBrowser)) this.writeBox ??= begin()
    else this.writeBox = undefined
    // A box that stayed, or one begun by the first closure, still holds an older group; this gives
    // it the current one.
    this.writeBox?.follow(group)
  }

  #edit(begin: () => WriteBox): void {
    const changed = async (group?: Group): Promise<void> => {
      if (group) noteGroup(group)
      else await fetchGroups(this.left)
      // Looked up again by id, because the editor may hand back no group, and then only the
      // fetched list knows the state.
      const now = allGroups().find(({ id }) => id === this.group.id)
      // A group that is no longer listed leaves the panel as it stands.
      if (!now) return
      this.#show(now, begin)
      this.refresh()
    }
    void editGroup(this, (group) => void changed(group), this.group)
  }

  /** In a browser posts are written in a wizard. */
  #write(): void {
    const object = { name: 'colab_post_client', type: 'W', title: text.newPost, id: '' }
    void openScreen('object', { object, wizard: new URLSearchParams({ group_id: this.group.id }).toString() }, this)
  }
}

/**
 * An inactive group described as "Cold" reads as the inactive text, then " · Cold"; without a
 * description the dot goes, too.
 */
function drawTopic({ name, description, image, isActive }: Group): Content {
  return html`<h1 class="titleLabel topic" tabindex="-1">${groupMark({ name, image })}<span>
    <b class="collabGroupName">${name}</b><small class="collabGroupDiscription oneLine">${isActive ? null : html`<em>${text.inactive}</em>${description && ' · '}`}${description}</small></span></h1>`
}
