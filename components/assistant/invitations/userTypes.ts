import type { InvitationStatus, InvitedType, InviteUser } from '../../../wire/signIn/invitations.ts'

/** As what somebody can be invited: in words, and the data model with those whom the company has. */
export const userTypes: Readonly<Record<InvitedType, { words: string; dataModel: string }>> = {
  P: { words: 'SalesPerson', dataModel: 'ZynREGSALESPERS' },
  C: { words: 'Customer', dataModel: 'ZynREGCUSTOMER' },
  S: { words: 'Supplier', dataModel: 'ZynREGSUPPLIER' },
  E: { words: 'Employee', dataModel: 'ZynREGEMPLOYEE' },
}

/** A type that this client doesn't know has its letter for a name. */
export const typeOf = ({ userType }: Pick<InviteUser, 'userType'>): { words: string; dataModel: string } =>
  userTypes[userType] ?? { words: userType, dataModel: '' }

/** Who works for the company has a department and a grade. */
export const isStaff = ({ userType }: Pick<InviteUser, 'userType'>): boolean => ['P', 'E'].includes(userType)

export const statuses: Readonly<Record<InvitationStatus, { words: string; tone: 'warn' | 'good' | '' }>> = {
  P: { words: 'Invited', tone: 'warn' },
  R: { words: 'Registered', tone: 'good' },
  C: { words: 'Cancelled', tone: '' },
}
