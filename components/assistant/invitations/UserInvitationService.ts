/*
 * Brings the server's questions and changes about invitations together for the list and the form.
 * The list needs users and licences at once, so both are asked for side by side and count only
 * together. Changes go through `changeAtServer` with a text for the case that no answer comes.
 */
import {
  type InvitationStatus,
  type InviteUser,
  invitationStatus,
  invitations,
  newInvitation,
  type UserLicence,
  userLicences,
} from '../../../wire/signIn/invitations.ts'
import { askServer, changeAtServer, type HostAnswer } from '../../host/askServer.ts'

export interface Invited {
  users: readonly InviteUser[]
  licences: readonly UserLicence[]
}

const unsure = 'No answer came: it may have worked all the same. Please look at the list first.'

/** Who has been invited, and who is to be. */
export const UserInvitationService = {
  async getInvitations(until: AbortSignal): Promise<HostAnswer<Invited>> {
    const [users, licences] = await Promise.all([askServer(invitations, {}, until), askServer(userLicences, {}, until)])
    // One failure is enough for the whole to fail; if both fail, that of the users is told.
    if (users.kind === 'failed') return users
    return licences.kind === 'failed' ? licences : { kind: 'reply', reply: { users: users.reply, licences: licences.reply } }
  },
  addInvitation: (user: Omit<InviteUser, 'code' | 'status'>) => changeAtServer(newInvitation, user, unsure),
  updateInviteStatus: (code: string, status: InvitationStatus) => changeAtServer(invitationStatus, { code, status }, unsure),
}
