import type { InviteUser } from '../../../wire/signIn/invitations.ts'
import { isStaff, typeOf } from './userTypes.ts'

export type TextField = Exclude<keyof InviteUser, 'createEntity' | 'userType' | 'status' | 'code'>

/** A field of an invitation. */
export interface Field {
  name: TextField
  label: string
  maxlength: number
  /** By which style sheets and scripts know it. */
  id?: string
  dataModel?: string
  /** Of the data model, where it is called otherwise than the field. */
  column?: string
  isOptional?: boolean
  isHalf?: boolean
  isDisabled?: boolean
}

const code = { maxlength: 10, isHalf: true }

/** Who is invited, and what he may do. */
export const personFields: readonly Field[] = [
  { name: 'emailId', label: 'Mail', maxlength: 75 },
  { name: 'userFirstName', label: 'First name', maxlength: 15 },
  { name: 'userLastName', label: 'Last name', maxlength: 15 },
  { name: 'mobileNo', label: 'Mobile number', maxlength: 10 },
  { ...code, name: 'profileId', id: 'PROFILE_ID', label: 'Profile', dataModel: 'ZynREGPROFILE' },
  { ...code, name: 'siteCode', id: 'SITE_CODE', label: 'Site', dataModel: 'ZynREGSITE' },
]

/** The code of his own record, which can be made along with the user. */
export function entityField(user: InviteUser): Field {
  const { words, dataModel, column } = typeOf(user)
  const isMade = user.createEntity === true
  return {
    ...code,
    name: 'entityCode',
    id: 'ENTITY_CODE',
    label: `${words} code`,
    dataModel,
    column,
    isDisabled: isMade,
    isOptional: isMade,
  }
}

const department: readonly Field[] = [
  { ...code, name: 'deptCode', label: 'Department', dataModel: 'ZynREGDEPT', column: 'dept_code', isOptional: true },
  { ...code, name: 'grade', label: 'Grade', dataModel: 'ZynREGGRADE', isOptional: true },
]

export const staffFields = (user: InviteUser): readonly Field[] => (isStaff(user) ? department : [])

const isAddress = (text: string): boolean => /^\S+@\S+\.\S{2,}$/.test(text)

/** What an input cuts off by itself its user may not see: an address would be that of somebody else. */
export function faultOf({ name, maxlength, isOptional }: Field, value: string): string {
  if (!value) return isOptional ? '' : 'Please fill this in.'
  if (value.length > maxlength) return `Please use at most ${maxlength} characters.`
  return name === 'emailId' && !isAddress(value) ? 'This is no mail address.' : ''
}

/** As it is sent. Phone numbers are often copied with blanks in them. */
export const tidy = (name: TextField, value: string): string => (name === 'mobileNo' ? value.replace(/\s/g, '') : value.trim())
