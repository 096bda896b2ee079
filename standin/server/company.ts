import type { DeviceStatus } from '../../wire/signIn/login.ts'
import type { SignStatus } from '../../wire/workflow/inbox.ts'
import type { Assistant } from './assistant/assistantData.ts'
import type { BusinessObject } from './businessObject.ts'
import type { FieldForce } from './fieldForce/fieldForceData.ts'
import type { Dashboards } from './figures/dashboards.ts'
import type { Town } from './maps/town.ts'
import type { Invitations } from './signIn/invitationData.ts'
import type { Surveys } from './surveys/surveyData.ts'

/** A company, as the files of its folder describe it. companies/README.md says what each value means. */
export interface Company {
  company: {
    /** The company whose files serve where this one has none. */
    like?: string
    name: string
    dateFormat: string
    dateTimeFormat: string
    build: string
    pageSize: number
    minPasswordLength: number
  }
  applications: { code: string; description: string | null; label?: string; group?: string; connection?: string }[]
  sites: { code: string; description: string; siteType?: string; city?: string }[]
  menus: Record<string, MenuItem[]>
  objects: BusinessObject[]
  users: User[]
  dataModels: LookupModel[]
  towns: Town[]
  inbox: Waiting[]
  groups: OwnGroup[]
  circles: OwnCircle[]
  dashboards: Dashboards
  assistant: Assistant
  surveys: Surveys
  invitations: Invitations
  fieldForce: FieldForce
}

/** Colleagues who write to each other, with what they have written from the start. */
export interface OwnGroup {
  code: string
  name: string
  description?: string
  /** The document that is its picture. */
  image?: string
  owner: string
  moderator?: string
  /** "A" everyone, "O" its owner, "M" its moderator. */
  mayPost: string
  isInactive?: boolean
  /** A post without a document is refused. */
  needsDocuments?: boolean
  members: string[]
  /** Asked, but haven't accepted yet. */
  pending?: string[]
  /** How many there are; their words are these texts, one after another. */
  posts: number
  texts: string[]
  /** Id and name of documents; some posts have some of them. */
  documents?: string[][]
  /** Colleagues are awake: soon after a post somebody reacts, and somebody writes this. */
  awake?: string
}

/** Colleagues whom somebody has put together. */
export interface OwnCircle {
  /** That of a user: what he has in his list. */
  code: string
  name: string
  description?: string
  image?: string
  owner: string
  /** Users and circles. */
  members: string[]
  pending?: string[]
}

/** Records that wait for a signature. Texts are templates: "{cust_name}". */
export interface Waiting {
  object: string
  icon: string
  /** The column with the day on which each came. */
  date: string
  text: string
  /** Their keys; "SO-09984:2" is a line of one. */
  records: string[]
  /** Somebody else signs these while the user still reads. */
  signedBy?: Record<string, string>
  /** This one comes without the name of its object. */
  unnamed?: string
  /** What is told about them: label -> text. */
  facts: Record<string, string>
  /** The column that whoever signs may still change. */
  input?: string
  /** What the user may do, and what the record gets by it. */
  set: Partial<Record<SignStatus, Record<string, string>>>
  remarks?: Partial<Record<SignStatus, string[]>>
}

/** Records of an object from which components let their users choose. */
export interface LookupModel {
  code: string
  object: string
  /** How many; all, when left out. */
  rows?: number
  filter?: string
  /** The column that names the record above it: makes a tree. */
  below?: string
  /** In place of the object's columns: name -> what it says ("{cust_name}"). */
  columns?: Record<string, string>
  /** Key of a record -> columns in which its row differs. */
  except?: Record<string, Record<string, string>>
}

/** A folder with further entries, an object, a page of the server, or a component. */
export interface MenuItem {
  title?: string
  object?: string
  /** Its address below the server. */
  page?: string
  /** A screen of the component host. */
  component?: string
  icon?: string
  entries?: MenuItem[]
  favourite?: string
  freeze?: string
  adHoc?: boolean
}

/** How deep a menu may go: the id of an entry has no place for more. */
export const menuLevels = 5

export interface User {
  code: string
  password: string
  name: string
  employee: string
  type: string
  language: string
  level: string
  profile: string
  applications: string[]
  sites: string[]
  /** His place in the company. */
  designation?: string
  division?: string
  headQuarter?: string
  joined?: string
  department?: string
  position?: string
  workflow?: boolean
  locked?: boolean
  device?: DeviceStatus
  deviceCode?: string
  otherSession?: string
  mobile?: string
  message?: string
  upgradeMessage?: string
  recommendedMessage?: string
}
