import type { InvitationStatus, InvitedType, InviteUser } from '../../../wire/signIn/invitations.ts'

interface UserType {
  words: string
  /** It has those whom the company knows, and their codes in this column. */
  dataModel: string
  column?: string
}

/** As what somebody can be invited. */
export const userTypes: Readonly<Record<InvitedType, UserType>> = {
  P: { words: 'SalesPerson', dataModel: 'ZynREGSALESPERS', column: 'sales_pers' },
  C: { words: 'Customer', dataModel: 'ZynREGCUSTOMER', column: 'cust_code' },
  S: { words: 'Supplier', dataModel: 'ZynREGSUPPLIER', column: 'supp_code' },
  E: { words: 'Employee', dataModel: 'ZynREGEMPLOYEE', column: 'emp_code' },
}

/** A type that this client doesn't know has its letter for a name. */
export const typeOf = ({ userType }: Pick<InviteUser, 'userType'>): UserType => userTypes[userType] ?? { words: userType, dataModel: '' }

/** Who works for the company has a department and a grade. */
export const isStaff = ({ userType }: Pick<InviteUser, 'userType'>): boolean => ['P', 'E'].includes(userType)

export const statuses: Readonly<Record<InvitationStatus, { words: string; tone: 'warn' | 'good' | '' }>> = {
  P: { words: 'Invited', tone: 'warn' },
  R: { words: 'Registered', tone: 'good' },
  C: { words: 'Cancelled', tone: '' },
}
