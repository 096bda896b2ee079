import { type JsonObject, readEach } from '../../kit/texts/jsonValues.ts'
import type { Change, Exchange } from '../exchange.ts'
import { readListJson } from '../jsonReply.ts'
import { readYes } from '../yesOrNo.ts'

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

/** Servers leave out what nobody has entered, and have further letters for invitations that nobody has taken up yet. */
function readInvitation(given: JsonObject): InviteUser {
  const at = (name: keyof InviteUser): string => String(given[name] ?? '').trim()
  const status = at('status').toUpperCase()
  return {
    code: at('code'),
    emailId: at('emailId'),
    userFirstName: at('userFirstName'),
    userLastName: at('userLastName'),
    mobileNo: at('mobileNo'),
    profileId: at('profileId'),
    siteCode: at('siteCode'),
    userLevel: at('userLevel'),
    licType: at('licType'),
    userType: at('userType').toUpperCase() as InvitedType,
    entityCode: at('entityCode'),
    deptCode: at('deptCode'),
    grade: at('grade'),
    status: status === 'R' || status === 'C' ? status : 'P',
  }
}

export const invitations: Exchange<object, InviteUser[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: () => ({}),
  read: (text) => readEach('invitations', readListJson(text), readInvitation),
}

export const userLicences: Exchange<object, UserLicence[]> = {
  needs: 'proof',
  method: 'GET',
  path: `${path}/licences`,
  parameters: () => ({}),
  read: (text) =>
    readEach('licences', readListJson(text), ({ User_Lic_Type, User_Lic_Descr }) => ({
      User_Lic_Type: String(User_Lic_Type ?? ''),
      User_Lic_Descr: String(User_Lic_Descr ?? ''),
    })),
}

/** The server gives it its code. */
export const newInvitation: Change<Omit<InviteUser, 'code' | 'status'>, void> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path,
  content: asJson,
  parameters: () => ({}),
  read: readYes,
}

export const invitationStatus: Change<{ code: string; status: InvitationStatus }, void> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: ({ code }) => `${path}/${encodeURIComponent(code)}/status`,
  content: ({ status }) => asJson({ status }),
  parameters: () => ({}),
  read: readYes,
}
