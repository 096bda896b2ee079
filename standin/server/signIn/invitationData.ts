import type { InviteUser } from '../../../wire/signIn/invitations.ts'
import { checkEntries, checkEntry, type Fields } from '../checkEntry.ts'

/** Who has been invited to become a user, and what invitations may name. */
export interface Invitations {
  licences: Record<string, string>
  /** Data models with codes and what they mean. */
  lists: Record<string, Record<string, string>>
  sent: Partial<InviteUser>[]
}

const sent: Fields<Partial<InviteUser>> = {
  code: 'text',
  emailId: 'text',
  userFirstName: 'text',
  userLastName: 'text',
  mobileNo: 'text?',
  profileId: 'text',
  siteCode: 'text',
  userLevel: 'text',
  licType: 'text',
  userType: 'text',
  entityCode: 'text?',
  deptCode: 'text?',
  grade: 'text?',
  status: 'text',
  createEntity: 'true or false?',
}

export function checkInvitations(given: unknown): asserts given is Invitations {
  checkEntry<Invitations>('invitations', given, 'the file', { licences: 'group of texts', lists: 'value', sent: 'list' })
  checkEntries('invitations', given.sent, sent)
}
