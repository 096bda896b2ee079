import { randomUUID } from 'node:crypto'
import type { AttachedDocument } from '../../wire/documents/documentXml.ts'
import type { BackgroundJob } from '../../wire/figures/hosted/backgroundJobs.ts'
import type { SavedLayout } from '../../wire/figures/hosted/exploreReports.ts'
import type { InviteUser } from '../../wire/signIn/invitations.ts'
import type { DeviceStatus } from '../../wire/signIn/login.ts'
import type { User } from './company.ts'
import type { StoredFile } from './documents/attached.ts'
import { type FieldForceState, untouchedFieldForce } from './fieldForce/FieldForceState.ts'
import type { LibraryState } from './fieldForce/library.ts'
import type { Arrivals, Fault, SentBy, SentSignature, UploadedFile } from './instructions.ts'
import type { VisitorRecords } from './records/VisitorRecords.ts'
import type { WizardPages } from './records/wizards.ts'
import type { Remembered } from './search/Remembered.ts'
import type { Account } from './signIn/accounts.ts'
import type { SentCode } from './signIn/codes.ts'
import type { Colleagues } from './social/Colleagues.ts'

export interface Session {
  user: User
  application: string
  /** Empty until the user has chosen one. */
  site: string
}

export const sentBy = ({ user, application, site }: Session): SentBy => ({ user: user.code, application, site })

/** What the server knows of one browser. Each has a record of its own, so that tests can run side by side. */
export interface Visitor {
  id: string
  session?: Session
  /** How this device stands with users whose data say otherwise, by their codes. */
  devices: Map<string, DeviceStatus>
  /** Users whose session on another phone has been ended. */
  moved: Set<string>
  /** Passwords that users have changed to, by their codes, the newest last. */
  passwords: Map<string, string[]>
  /** The last code that was sent, until it has served. */
  sentCode?: SentCode
  /** Who has shown by a code that he may choose a new password. */
  mayChange?: User
  /** Text messages that the phone hasn't picked up yet. */
  messages: string[]
  faults: Fault[]
  /** Object -> its records as this browser has left them. */
  records: Map<string, VisitorRecords>
  /** Finished transactions, by who finished them in which editor: the reply that each of them got. */
  booked: Map<string, string>
  /** Forms of new records into which the server has put their first rows, by who entered them in which editor. */
  filled: Set<string>
  bookings: Arrivals['bookings']
  /** Of the documents that have come from here, by the ids that the server has given them. */
  files: Map<string, StoredFile>
  /** The documents of records that somebody has looked at, by object and key. */
  attached: Map<string, AttachedDocument[]>
  /** The last file that has come without a word about what it is. */
  received?: Uint8Array<ArrayBuffer>
  viewings: Arrivals['viewings']
  meetings: Arrivals['meetings']
  /** Arrangements of reports that have been saved from here. */
  layouts: SavedLayout[]
  /** Who has signed in here, the last one first. */
  accounts: Account[]
  /** Uploaded files that the server works on, once somebody has asked for them. */
  jobs?: BackgroundJob[]
  /** Wizards that have begun, by who walks through them in which editor. */
  wizards: Map<string, WizardPages>
  /** By the ids that the phone has given them. */
  uploads: Map<string, UploadedFile>
  /** What was signed here, by entry; also what others have signed first. */
  signatures: Map<string, SentSignature | undefined>
  /** Pins and links of documents, once somebody has asked for them. */
  library?: LibraryState
  fieldForce: FieldForceState
  /** What colleagues have written, once somebody has asked for it. */
  colleagues?: Colleagues
  /** How often scales were asked what lies on them. */
  weighings: number
  /** What users have on screen who are being asked something, by their editors. */
  asked: Map<string, string>
  /** The summaries of finished transactions are not pushed. */
  holdsSummaries: boolean
  /** Plans that were handed in here, by whose they are and their months: "Y" confirmed, "F" submitted. */
  plans: Map<string, string>
  /** What was answered here last, as XML, and when: by survey and employee, and in assessments by whom and when they are about. */
  surveyAnswers: Map<string, { xml: string; at: string }>
  /** Who was invited, once somebody has asked for it. */
  invitations?: InviteUser[]
  /** By the codes of the users. */
  remembered: Map<string, Remembered>
  /** The lists that were asked for, by the numbers of their files. */
  lists: (() => string)[]
}

const visitors = new Map<string, Visitor>()

export const visitorCookie = 'visitor'

/** The record of a returning browser. */
export const knownVisitor = (id: string | undefined): Visitor | undefined => visitors.get(id ?? '')

const untouched = (): Omit<Visitor, 'id'> => ({
  passwords: new Map(),
  sentCode: undefined,
  mayChange: undefined,
  messages: [],
  devices: new Map(),
  moved: new Set(),
  faults: [],
  lists: [],
  remembered: new Map(),
  records: new Map(),
  booked: new Map(),
  filled: new Set(),
  wizards: new Map(),
  asked: new Map(),
  weighings: 0,
  holdsSummaries: false,
  bookings: [],
  uploads: new Map(),
  files: new Map(),
  attached: new Map(),
  received: undefined,
  surveyAnswers: new Map(),
  fieldForce: untouchedFieldForce(),
  viewings: [],
  meetings: [],
  layouts: [],
  accounts: [],
  jobs: undefined,
  invitations: undefined,
  library: undefined,
  signatures: new Map(),
  plans: new Map(),
})

/** With a session goes what its user had only begun. */
export function endSession(visitor: Visitor): void {
  delete visitor.session
  visitor.wizards.clear()
}

/** As if this browser had never been here. */
export function forget(visitor: Visitor): void {
  endSession(visitor)
  visitor.colleagues = undefined
  Object.assign(visitor, untouched())
}

export function newVisitor(): Visitor {
  const visitor = { id: randomUUID(), ...untouched() }
  visitors.set(visitor.id, visitor)
  return visitor
}
