/*
 * Lists the posts kept under a user's id instead of a group's, with that person's picture and name
 * as header. The base class gets the place marked as a space.
 */
import { html } from 'lit'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { isMe } from '../groups/rights.ts'
import { PostsPage } from './PostsPage.ts'
import { WriteBox } from './WriteBox.ts'

/** What one person has written. In his own space he writes, too. */
export class ZynMySpace extends PostsPage {
  constructor(
    title: string,
    from: WallToWallPanel | undefined,
    readonly userId: string,
    userName: string,
  ) {
    super(title, from, { group: userId, isSpace: true })
    this.setHeaderAt(
      html`<h1 class="titleLabel topic" tabindex="-1">${mainEdition.drawPerson(userId, userName)}<span><b class="collabGroupName">${userName}</b></span></h1>`,
      3,
    )
    // WriteBox expects a group, so the space poses as an active one without approval, under the
    // user's id.
    const space = { id: userId, name: userName, needsApproval: false, isActive: true, autoDownload: 'N' }
    if (isMe(userId)) this.writeBox = new WriteBox(space, this.posts, this.left, this.posted)
  }
}
