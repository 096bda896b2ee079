/*
 * Shows who has been invited and opens the window for a new or an existing invitation. The outer
 * element only frames the list and passes on the signal that ends its work. The list asks the
 * server after its first drawing, keeps the outcome in `list` and draws one of three states from
 * it. An opened invitation reports back by events: 'updated' has the list asked for again, 'close'
 * shuts the window.
 */
import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import check from 'lucide-static/icons/check.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import clock from 'lucide-static/icons/clock.svg?raw'
import userPlus from 'lucide-static/icons/user-plus.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { waitingRows } from '../../../kit/rows/waitingRows.ts'
import type { InviteUser } from '../../../wire/signIn/invitations.ts'
import { drawFailure } from '../../host/drawWaiting.ts'
import { fallBackTo } from '../../host/fallBackTo.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { openOver } from '../../host/openOver.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { type Invited, UserInvitationService } from './UserInvitationService.ts'
import { UserInviteDetail } from './UserInviteDetail.ts'
import { statuses, typeOf } from './userTypes.ts'

/**
 * A failed answer of the service fits this type as it is, so `load` can store it without changing
 * it.
 */
type State = { kind: 'loading' } | { kind: 'failed'; message: string } | ({ kind: 'invited' } & Invited)

const fallBack = fallBackTo('errMenu.png')
const drawings = { P: clock, R: check, C: x }

/**
 * What a new invitation starts with. `open` copies it, so that no entry gets into the next one.
 */
const blank: InviteUser = {
  code: '',
  emailId: '',
  userFirstName: '',
  userLastName: '',
  mobileNo: '',
  profileId: '',
  siteCode: '',
  userLevel: '1',
  licType: '',
  userType: 'P',
  entityCode: '',
  deptCode: '',
  grade: '',
  status: 'P',
}

/** Who has been invited to become a user, and the way to a new invitation. */
@customElement('user-invite-list')
export class UserInviteList extends HostElement {
  @input(undefined, { attribute: false }) until!: AbortSignal
  @state() private list: State = { kind: 'loading' }
  /**
   * Belongs to the latest request. The first one is there only so that `load` has something to
   * abort.
   */
  private asking = new AbortController()

  protected override firstUpdated(): void {
    void this.load()
  }

  /** Only the last list counts: the one before may have been asked for before a change. */
  private async load(): Promise<void> {
    // Must come before the new controller is stored, or the older request could no longer be
    // reached.
    this.asking.abort()
    // Each request has a signal of its own, so that it can be given up while the list itself lives
    // on.
    const asking = endingWith(this.until)
    this.asking = asking
    const answer = await UserInvitationService.getInvitations(asking.signal)
    // An answer may already be under way when its request is given up; without this check it would
    // overwrite the newer list.
    if (asking.signal.aborted) return
    // An older list doesn't stay: whoever misses in it what he has just sent would send it again.
    this.list = answer.kind === 'reply' ? { kind: 'invited', ...answer.reply } : answer
  }

  private open(selectedUser?: InviteUser): void {
    // Rows and the Invite button are drawn only with a loaded list, so the licences are normally
    // there; the empty list satisfies the other states.
    const licences = this.list.kind === 'invited' ? this.list.licences : []
    // A new invitation starts with the first licence on offer, or with none if there are none. A
    // chosen one is handed over as it is, which is fine as long as the form replaces it rather
    // than writing into it.
    const inviteUser = selectedUser ?? { ...blank, licType: licences[0]?.User_Lic_Type ?? '' }
    const detail = Object.assign(new UserInviteDetail(), { inviteUser, UserLicence: licences, editMode: selectedUser !== undefined })
    detail.until = this.until
    const title = selectedUser ? `${selectedUser.userFirstName} ${selectedUser.userLastName}` : 'Invite'
    const close = openOver('window', { title, content: detail, entry: detail, until: this.until })
    // Not the same as closing: where the outcome is unknown, the list is asked for again while the
    // window stays open.
    detail.addEventListener('updated', () => void this.load())
    detail.addEventListener('close', close)
  }

  protected override render(): TemplateResult {
    // An empty theme counts as none, too, since it would leave a hole in the path of the image.
    const theme = document.documentElement.dataset.theme || 'blue'
    return html`<div class="invitations-head">
        <img src=${belowServer(`/vetra/images/menuImages/web/${theme}/userInviation.png`)} alt="" @error=${fallBack} />
        <h2>User Invitation</h2>
      </div>
      ${this.drawList()}`
  }

  private drawList(): TemplateResult {
    const { list } = this
    // Only trying again goes back to the waiting rows. `load` by itself leaves the old list in
    // place until the answer comes, so it doesn't flicker after a change.
    const again = (): void => {
      this.list = { kind: 'loading' }
      void this.load()
    }
    if (list.kind === 'loading')
      return html`<div class="list" role="status" aria-label="The invitations are on their way">
        ${waitingRows(3, { mark: 'mark' })}
      </div>`
    if (list.kind === 'failed') return drawFailure(list.message, again)
    return html`${
      list.users.length
        ? html`<div class="list">${list.users.map((user) => this.drawUser(user))}</div>`
        : html`<p class="empty">Nobody has been invited yet.</p>`
    }
      <button type="button" class="button primary afloat" @click=${() => this.open()}>${icon(userPlus)} Invite</button>`
  }

  private drawUser(user: InviteUser): TemplateResult {
    // Needs a status that `statuses` knows, as taking `words` from undefined would throw and stop
    // the whole list from being drawn.
    const { words, tone } = statuses[user.status]
    return html`<button type="button" class="row" @click=${() => this.open(user)}>
      <span class="mark ${tone}">${icon(drawings[user.status])}</span>
      <span>
        <strong>${user.userFirstName} ${user.userLastName}</strong>
        <small><em class=${tone}>${words}</em> · ${typeOf(user).words}</small>
        <small class="oneLine">${user.emailId}</small>
      </span>
      ${icon(chevronRight)}
    </button>`
  }
}

/** The screen around the list, as menus open it. */
@customElement('user-invitation')
export class UserInvitation extends HostComponent {
  protected override render(): TemplateResult {
    // The list and the windows it opens end with `ended`, as it is handed down from here as
    // `until`.
    return html`<div class="user-invitation-container"><user-invite-list .until=${this.ended}></user-invite-list></div>`
  }
}
