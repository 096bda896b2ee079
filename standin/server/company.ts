import type { DeviceStatus } from '../../wire/signIn/login.ts'
import type { SignStatus } from '../../wire/workflow/inbox.ts'
import { type Assistant, checkAssistant } from './assistant/assistantData.ts'
import { type BusinessObject, checkObject } from './businessObject.ts'
import { checkSources } from './calendar/OwnCalendar.ts'
import { CompanyMistake, checkEntries, checkEntry, type Fields } from './checkEntry.ts'
import { checkFieldForce, type FieldForce } from './fieldForce/fieldForceData.ts'
import { checkDashboards, type Dashboards } from './figures/dashboards.ts'
import type { Town } from './maps/town.ts'
import { checkInvitations, type Invitations } from './signIn/invitationData.ts'
import { checkSurveys, type Surveys } from './surveys/surveyData.ts'

/** A company, as the files of its folder describe it. companies/README.md says what each value means. */
export interface Company {
  company: {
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

const about: Fields<Company['company']> = {
  ...{ name: 'text', dateFormat: 'text', dateTimeFormat: 'text', build: 'text' },
  ...{ pageSize: 'whole number', minPasswordLength: 'whole number' },
}
const application: Fields<Company['applications'][0]> = {
  code: 'text',
  description: 'text or null',
  label: 'text?',
  group: 'text?',
  connection: 'text?',
}
const site: Fields<Company['sites'][0]> = { code: 'text', description: 'text', siteType: 'text?', city: 'text?' }
const dataModel: Fields<LookupModel> = {
  ...{ code: 'text', object: 'text', rows: 'whole number?', filter: 'text?', below: 'text?' },
  ...{ columns: 'group of texts?', except: 'value?' },
}
const town: Fields<Town> = { name: 'text', country: 'text', lat: 'number', lon: 'number', height: 'number' }
const waiting: Fields<Waiting> = {
  ...{ object: 'text', icon: 'text', date: 'text', text: 'text', records: 'list of texts', facts: 'group of texts', set: 'value' },
  ...{ signedBy: 'group of texts?', unnamed: 'text?', input: 'text?', remarks: 'value?' },
}
const menuItem: Fields<MenuItem> = {
  ...{ title: 'text?', object: 'text?', page: 'text?', component: 'text?', icon: 'text?', entries: 'list?' },
  ...{ favourite: 'text?', freeze: 'text?', adHoc: 'true or false?' },
}
const userValues: Fields<User> = {
  ...{ code: 'text', password: 'text', name: 'text', employee: 'text', type: 'text', language: 'text', level: 'text', profile: 'text' },
  ...{ applications: 'list of texts', sites: 'list of texts', position: 'text?', workflow: 'true or false?', locked: 'true or false?' },
  ...{ designation: 'text?', division: 'text?', headQuarter: 'text?', joined: 'text?', department: 'text?' },
  ...{ device: 'text?', deviceCode: 'text?', otherSession: 'text?', mobile: 'text?' },
  ...{ message: 'text?', upgradeMessage: 'text?', recommendedMessage: 'text?' },
}
const ownGroup: Fields<OwnGroup> = {
  ...{ code: 'text', name: 'text', description: 'text?', image: 'text?', owner: 'text', moderator: 'text?', mayPost: 'text' },
  ...{ isInactive: 'true or false?', needsDocuments: 'true or false?', members: 'list of texts', posts: 'whole number' },
  ...{ texts: 'list of texts', documents: 'list?', pending: 'list of texts?', awake: 'text?' },
}
const ownCircle: Fields<OwnCircle> = {
  ...{ code: 'text', name: 'text', description: 'text?', image: 'text?', owner: 'text' },
  ...{ members: 'list of texts', pending: 'list of texts?' },
}

/** The company from its files' contents; throws the first mistake in them. */
export function checkCompany(files: Record<keyof Company, unknown>): Company {
  const { company, applications, sites, menus, users, dataModels } = files
  const objects = files.objects as BusinessObject[]
  checkEntry('company', company, 'the company', about)
  checkEntries('applications', applications, application)
  checkEntries('sites', sites, site)
  for (const object of objects) checkObject(`objects/${object.code}`, object)
  checkEntries('users', users, userValues)
  for (const { code, description, label } of applications) {
    // Clients cut the list of applications at brackets, and the label at commas.
    if (/[[\]]/.test(description ?? '')) throw new CompanyMistake(`applications.json: "${code}" has a bracket in its description.`)
    if ((label ?? description)?.includes(',')) throw new CompanyMistake(`applications.json: "${code}" needs a label without commas.`)
  }
  for (const user of users) {
    checkCodes(`users.json: "${user.code}"`, user.applications, 'applications.json', applications)
    checkCodes(`users.json: "${user.code}"`, user.sites, 'sites.json', sites)
  }
  if (!users.length) throw new CompanyMistake('users.json: nobody is there who could sign in.')
  for (const { code, forms } of objects) {
    const named = forms.flatMap(({ columns }) => columns.flatMap(({ object }) => object ?? []))
    checkCodes(`objects/${code}.json`, named, 'the folder', objects)
  }
  for (const { code, calendar } of objects)
    if (calendar)
      checkSources(
        `objects/${code}`,
        calendar,
        objects.map((one) => one.code),
      )
  checkEntries('towns', files.towns, town)
  checkEntries('dataModels', dataModels, dataModel)
  for (const { code, object } of dataModels) checkCodes(`dataModels.json: "${code}"`, [object], 'the folder of objects', objects)
  checkEntries('inbox', files.inbox, waiting)
  checkEntries('groups', files.groups, ownGroup)
  checkEntries('circles', files.circles, ownCircle)
  checkDashboards(files.dashboards, objects)
  checkAssistant(files.assistant, objects)
  checkSurveys(files.surveys, objects)
  checkInvitations(files.invitations)
  checkFieldForce(files.fieldForce, objects)
  for (const { object } of files.inbox) checkCodes('inbox.json', [object], 'the folder of objects', objects)
  for (const [code, items] of Object.entries(menus as object)) checkMenu(`menus.json: "${code}"`, items, objects)
  return files as unknown as Company
}

function checkCodes(who: string, codes: string[], where: string, listed: { code: string }[]): void {
  const unknown = codes.find((code) => !listed.some((one) => one.code === code))
  if (unknown !== undefined) throw new CompanyMistake(`${who} has "${unknown}", which ${where} doesn't list.`)
}

/** How deep a menu may go: the id of an entry has no place for more. */
export const menuLevels = 5

function checkMenu(who: string, items: unknown, objects: BusinessObject[], level = 1): void {
  if (level > menuLevels) throw new CompanyMistake(`${who} has more than ${menuLevels} levels.`)
  checkEntries('menus', items, menuItem)
  for (const { entries, object = '', page, component, freeze } of items) {
    if (entries) checkMenu(who, entries, objects, level + 1)
    // What is frozen is never opened.
    else if (!freeze && !page && !component) checkCodes(who, [object], 'the folder of objects', objects)
  }
}
