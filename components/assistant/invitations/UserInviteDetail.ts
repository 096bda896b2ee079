/*
 * The form for one invitation, new or already sent. Every entry goes through `set`, which replaces
 * `inviteUser` and so has the form drawn again with the fields that suit the user type. Sending a
 * new one tidies and checks those fields first; sending again or withdrawing changes only the
 * status. All three end in `work`, which lets one request run at a time and tells the opener by
 * 'updated' and 'close' what to do. The element doesn't close its own window.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { leaveEntry } from '../../../kit/openEntries.ts'
import type { InvitationStatus, InvitedType, InviteUser, UserLicence } from '../../../wire/signIn/invitations.ts'
import type { HostChange } from '../../host/askServer.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { openPophelp } from '../../host/lookups/openPophelp.ts'
import { mayDrop, tellFailure } from '../../host/messages.ts'
import { entityField, type Field, faultOf, personFields, staffFields, type TextField, tidy } from './inviteFields.ts'
import { UserInvitationService } from './UserInvitationService.ts'
import { isStaff, statuses, typeOf, userTypes } from './userTypes.ts'

const listTitle = 'Click to see list of values for this column in a pop up window'

/** A new invitation, or one that was sent: then it can only be cancelled or sent again. */
@customElement('user-invite-detail')
export class UserInviteDetail extends HostElement {
  @input(undefined, { attribute: false }) inviteUser!: InviteUser
  @input(undefined, { attribute: false }) UserLicence: readonly UserLicence[] = []
  @input(undefined, { attribute: false }) editMode = false
  @input(undefined, { attribute: false }) until!: AbortSignal
  @state() private isLoading = false
  /** What is wrong with the fields, once the user has wanted to send it. */
  @state() private faults: Partial<Record<TextField, string>> = {}
  /**
   * True from the first change on, even if the old value is typed in again; nothing in here sets
   * it back.
   */
  hasEntry = false

  /**
   * The mark may be missing from an invitation, which counts as not ticked.
   */
  private get createEntityChckBox(): boolean {
    return this.inviteUser.createEntity === true
  }

  /**
   * The one way by which entries get into the form. It makes a new object: the list's own user
   * stays untouched, and lit notices the change.
   */
  private set(change: Partial<InviteUser>): void {
    this.hasEntry = true
    this.inviteUser = { ...this.inviteUser, ...change }
    // Only the faults of what was changed go; the others stay until the next attempt. A new user
    // type also clears the fault of the entity code, because that is emptied in the same change.
    this.faults = Object.fromEntries(Object.entries(this.faults).filter(([name]) => !(name in change)))
  }

  /**
   * Worked out anew each time, since the label of the entity code and the presence of department
   * and grade depend on the user type. What is checked is thus what is drawn.
   */
  private get fields(): readonly Field[] {
    return [...personFields, entityField(this.inviteUser), ...staffFields(this.inviteUser)]
  }

  /**
   * Where a field names no column, its id serves, and without an id its name: 'profileId' looks
   * for PROFILE_ID, 'deptCode' for its own dept_code, 'grade' for grade.
   */
  private openPopHelp({ name, label, id = name, column = id, dataModel = '' }: Field): void {
    openPophelp({
      dataSource: dataModel,
      filterName: label,
      filterValue: this.inviteUser[name],
      wanted: { column, isNamed: true },
      // A choice without a value changes nothing. Codes may come as numbers, hence `String`.
      choose: ([code]) => code !== undefined && this.set({ [name]: String(code).trim() }),
      until: this.until,
    })
  }

  private readonly addNewInviteUser = async (event: Event): Promise<void> => {
    event.preventDefault()
    // Tidied before it is checked, so that blanks count neither as content nor towards the length:
    // '70 10 20 30' has 11 characters and would be too long for 10, but goes as '70102030'.
    const entered = Object.fromEntries(this.fields.map(({ name }) => [name, tidy(name, this.inviteUser[name])]))
    // `faultOf` gives empty text for a good value; those pairs are dropped, so a name in `faults`
    // always has something to say.
    const faults = this.fields.map((field) => [field.name, faultOf(field, entered[field.name]!)]).filter(([, fault]) => fault)
    this.faults = Object.fromEntries(faults)
    if (faults.length) {
      // The marks that the next line looks for exist only once the new faults are drawn.
      await this.updateComplete
      this.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus()
      return
    }
    // A new invitation has no code or status to send. The tidied values come last, so they replace
    // the raw ones.
    const { code: _, status: __, ...user } = { ...this.inviteUser, ...entered }
    // Someone entered as staff and then changed to a customer may still carry a department that
    // the form no longer shows; it must not be sent.
    const staff = isStaff(user) ? {} : { deptCode: '', grade: '' }
    await this.work(() => UserInvitationService.addInvitation({ ...user, ...staff }))
  }

  private readonly cancleNewInviteUser = (): Promise<void> => leaveEntry(this, mayDrop, () => this.emit('close'))
  /**
   * C withdraws an invitation and P sets it waiting again, which is how it is sent once more.
   */
  private readonly deleteInviteUser = (): Promise<void> => this.updateStatus('C')
  private readonly reInviteUser = (): Promise<void> => this.updateStatus('P')

  private updateStatus(status: InvitationStatus): Promise<void> {
    return this.work(() => UserInvitationService.updateInviteStatus(this.inviteUser.code, status))
  }

  /** One press counts. What fails leaves the form open, as it is. */
  private async work(send: () => Promise<HostChange<unknown>>): Promise<void> {
    // The buttons are only marked as busy, not disabled, so this is what stops a second press. The
    // flag is set before anything is awaited, which leaves no gap for a double click.
    if (this.isLoading) return
    this.isLoading = true
    // Failures have to come back as an answer: if `send` threw, `isLoading` would stay true and
    // every later press would be ignored.
    const answer = await send()
    this.isLoading = false
    // Without a clear answer the change may have happened, so the list is asked for again, but the
    // form stays open and the user is told. `until` isn't looked at, so a failure is told even
    // after the screen has gone.
    if (answer.kind === 'reply' || answer.kind === 'unknown') this.emit('updated')
    if (answer.kind === 'reply') return this.emit('close')
    await tellFailure(answer)
  }

  protected override render(): TemplateResult {
    const { inviteUser, editMode } = this
    const draw = (field: Field): TemplateResult => this.drawField(field)
    const { words, tone } = statuses[inviteUser.status]
    // The browser's own checks are switched off: the messages come from `faults`, and the length
    // limits would otherwise go unnoticed.
    return html`<form novalidate @submit=${this.addNewInviteUser}>
      ${editMode ? html`<p class="banner ${tone}"><span>${words}</span></p>` : nothing}
      <div class="fields">
        ${personFields.map(draw)}
        ${this.drawChoice('User level', inviteUser.userLevel, { 1: '1', 2: '2' }, (userLevel) => this.set({ userLevel }))}
        ${this.drawChoice(
          'Licence',
          inviteUser.licType,
          Object.fromEntries(this.UserLicence.map(({ User_Lic_Type, User_Lic_Descr }) => [User_Lic_Type, User_Lic_Descr])),
          (licType) => this.set({ licType }),
        )}
        ${this.drawChoice(
          'User type',
          inviteUser.userType,
          Object.fromEntries(Object.entries(userTypes).map(([type, one]) => [type, one.words])),
          // The code is that of another kind of record.
          (userType) => this.set({ userType: userType as InvitedType, entityCode: '' }),
        )}
        ${draw(entityField(inviteUser))}${editMode ? nothing : this.drawCreate()}${staffFields(inviteUser).map(draw)}
      </div>
      ${this.drawFooter()}
    </form>`
  }

  private drawField(field: Field): TemplateResult {
    // The list of values is offered only where there is a data model and the field can be changed.
    // `live` compares with what the input really holds, not with what was drawn last.
    const { name, label, id = name, dataModel, isOptional, isHalf, isDisabled } = field
    const { editMode } = this
    // Undefined when all is well, which makes `aria-invalid` false; sending looks for the first
    // field where it is true.
    const fault = this.faults[name]
    return html`<div class="field ${isHalf ? 'half' : ''} ${isOptional || editMode ? '' : 'required'} ${fault ? 'error' : ''}">
      <input
        id=${id}
        autocomplete="off"
        inputmode=${{ emailId: 'email', mobileNo: 'tel' }[name as string] ?? 'text'}
        .value=${live(this.inviteUser[name])}
        ?readonly=${editMode}
        ?disabled=${isDisabled}
        aria-invalid=${fault !== undefined}
        @input=${({ target }: Event) => this.set({ [name]: (target as HTMLInputElement).value })}
      /><label for=${id}>${label}</label>
      ${
        dataModel && !editMode && !isDisabled
          ? html`<button type="button" class="button lumeraicon icon-nav-right" title=${listTitle} aria-label="All values: ${label}" @click=${() => this.openPopHelp(field)}>${icon(chevronRight)}</button>`
          : nothing
      }
      ${fault ? html`<p>${fault}</p>` : nothing}
    </div>`
  }

  private drawChoice(
    label: string,
    value: string,
    options: Readonly<Record<string, string>>,
    take: (value: string) => void,
  ): TemplateResult {
    // Only the first blank is replaced, which is enough for labels of two words: 'User level'
    // gives 'invite_User_level'.
    const id = `invite_${label.replace(' ', '_')}`
    // What an old invitation has may be on no list any more.
    const all = { ...options, [value]: options[value] ?? value }
    // The choice is set on the options themselves and compared with the live page, so that it
    // follows `inviteUser` even after the user has picked something else by hand.
    return html`<div class="field half">
      <select id=${id} ?disabled=${this.editMode} @change=${({ target }: Event) => take((target as HTMLSelectElement).value)}>
        ${Object.entries(all).map(([code, words]) => html`<option value=${code} .selected=${live(code === value)}>${words}</option>`)}
      </select>
      <label for=${id}>${label}</label>${icon(chevronDown)}
    </div>`
  }

  private drawCreate(): TemplateResult {
    // Ticking or unticking empties the code. A record that is yet to be made has none, and
    // `entityField` then makes the field disabled and optional, so the empty code passes the
    // check.
    const change = ({ target }: Event): void => this.set({ createEntity: (target as HTMLInputElement).checked, entityCode: '' })
    return html`<div class="field">
      <label class="switch"><input type="checkbox" id="createEntity" .checked=${live(this.createEntityChckBox)} @change=${change} /><span class="slider"></span></label>
      <label for="createEntity">Create the ${typeOf(this.inviteUser).words}, too</label>
    </div>`
  }

  private drawFooter(): TemplateResult {
    const { editMode, isLoading } = this
    const { status } = this.inviteUser
    // Being of type button, it doesn't submit the form. Invite has no type and does, which is how
    // `addNewInviteUser` is reached, also by the Enter key.
    const again = html`<button type="button" class="button primary" aria-busy=${isLoading} @click=${this.reInviteUser}>Send again</button>`
    // Only a waiting invitation can be withdrawn; a withdrawn one can still be sent again. After
    // registration neither button is drawn and Cancel is left alone.
    const cancelled =
      status === 'P' ? html`<button type="button" class="button" @click=${this.deleteInviteUser}>Withdraw</button>` : html`<span></span>`
    return html`<footer class="sheet-foot apart">
      <button type="button" class="button cancelBtn" @click=${this.cancleNewInviteUser}>Cancel</button>
      ${editMode ? (status === 'R' ? nothing : [again, cancelled]) : html`<button class="button primary inviteBtn" aria-busy=${isLoading}>Invite</button><span></span>`}
    </footer>`
  }
}
