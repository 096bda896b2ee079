import type { Exchange } from '../exchange.ts'

/** How an invitation stands: sent, cancelled, or its user has registered. */
export type InvitationStatus = 'P' | 'C' | 'R'
/** As what somebody is invited: salesperson, customer, supplier or employee. */
export type InvitedType = 'P' | 'C' | 'S' | 'E'

export interface InviteUser {
  code: string
  emailId: string
  userFirstName: string
  userLastName: string
  mobileNo: string
  profileId: string
  siteCode: string
  userLevel: string
  licType: string
  userType: InvitedType
  /** Of his record, which the server makes where `createEntity` says so. */
  entityCode: string
  createEntity?: boolean
  deptCode: string
  grade: string
  status: InvitationStatus
}

export interface UserLicence {
  User_Lic_Type: string
  User_Lic_Descr: string
}

const path = '/vetra/rest/userInvite'
const asJson = (value: object): Blob => new Blob([JSON.stringify(value)], { type: 'application/json' })

function readList<Of>(text: string): Of[] {
  const list: unknown = JSON.parse(text)
  if (!Array.isArray(list)) throw new Error('No list of invitations.')
  return list
}

export const invitations: Exchange<object, InviteUser[]> = { method: 'GET', path, parameters: () => ({}), read: readList }

export const userLicences: Exchange<object, UserLicence[]> = {
  method: 'GET',
  path: `${path}/licences`,
  parameters: () => ({}),
  read: readList,
}

/** The server gives it its code. */
export const newInvitation: Exchange<Omit<InviteUser, 'code' | 'status'>, InviteUser> = {
  method: 'POST',
  path,
  content: asJson,
  parameters: () => ({}),
  read: (text) => JSON.parse(text),
}

export const invitationStatus: Exchange<{ code: string; status: InvitationStatus }, InviteUser> = {
  method: 'POST',
  path: ({ code }) => `${path}/${encodeURIComponent(code)}/status`,
  content: ({ status }) => asJson({ status }),
  parameters: () => ({}),
  read: (text) => JSON.parse(text),
}
