/*
 * Checks the contents of all the company's files before the server uses them, and gives the same
 * object back with its proper type. The tables say which fields an entry may have and of what kind
 * each is. `checkCompany` first checks shapes and then the references between files, such as the
 * objects that a menu or a column names. The first mistake is thrown as a `CompanyMistake` and
 * ends the check.
 */
import { checkAssistant } from './assistant/assistantData.ts'
import type { BusinessObject } from './businessObject.ts'
import { checkSources } from './calendar/OwnCalendar.ts'
import { CompanyMistake, checkEntries, checkEntry, type Fields } from './checkEntry.ts'
import { checkObject } from './checkObject.ts'
import {
  type Company,
  type LookupModel,
  type MenuItem,
  menuLevels,
  type OwnCircle,
  type OwnGroup,
  type User,
  type Waiting,
} from './company.ts'
import { checkFieldForce } from './fieldForce/fieldForceData.ts'
import { checkDashboards } from './figures/dashboards.ts'
import type { Town } from './maps/town.ts'
import { reckonedFrom } from './records/recipes.ts'
import { checkInvitations } from './signIn/invitationData.ts'
import { checkSurveys } from './surveys/surveyData.ts'

/**
 * The `Fields` type demands a line for every field, optional ones included. A field added to the
 * type doesn't compile until it stands in its table, and a field in a file that has no line here
 * is refused.
 */
const about: Fields<Company['company']> = {
  like: 'text?',
  name: 'text',
  dateFormat: 'text',
  dateTimeFormat: 'text',
  build: 'text',
  pageSize: 'whole number',
  minPasswordLength: 'whole number',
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
  code: 'text',
  object: 'text',
  rows: 'whole number?',
  filter: 'text?',
  below: 'text?',
  columns: 'group of texts?',
  except: 'value?',
}
const town: Fields<Town> = { name: 'text', country: 'text', lat: 'number', lon: 'number', height: 'number' }
/**
 * The kind "value" accepts everything, so `set` and `remarks` aren't looked into here.
 */
const waiting: Fields<Waiting> = {
  object: 'text',
  icon: 'text',
  date: 'text',
  text: 'text',
  records: 'list of texts',
  facts: 'group of texts',
  set: 'value',
  signedBy: 'group of texts?',
  unnamed: 'text?',
  input: 'text?',
  remarks: 'value?',
}
/**
 * No field is required by itself. Which of them an item needs depends on the others, and
 * `checkMenu` decides that.
 */
const menuItem: Fields<MenuItem> = {
  title: 'text?',
  object: 'text?',
  page: 'text?',
  component: 'text?',
  icon: 'text?',
  entries: 'list?',
  favourite: 'text?',
  freeze: 'text?',
  adHoc: 'true or false?',
}
const userValues: Fields<User> = {
  code: 'text',
  password: 'text',
  name: 'text',
  employee: 'text',
  type: 'text',
  language: 'text',
  level: 'text',
  profile: 'text',
  applications: 'list of texts',
  sites: 'list of texts',
  position: 'text?',
  workflow: 'true or false?',
  locked: 'true or false?',
  designation: 'text?',
  division: 'text?',
  headQuarter: 'text?',
  joined: 'text?',
  department: 'text?',
  device: 'text?',
  deviceCode: 'text?',
  otherSession: 'text?',
  mobile: 'text?',
  message: 'text?',
  upgradeMessage: 'text?',
  recommendedMessage: 'text?',
}
const ownGroup: Fields<OwnGroup> = {
  code: 'text',
  name: 'text',
  description: 'text?',
  image: 'text?',
  owner: 'text',
  moderator: 'text?',
  mayPost: 'text',
  isInactive: 'true or false?',
  needsDocuments: 'true or false?',
  members: 'list of texts',
  posts: 'whole number',
  texts: 'list of texts',
  documents: 'list?',
  pending: 'list of texts?',
  awake: 'text?',
}
const ownCircle: Fields<OwnCircle> = {
  code: 'text',
  name: 'text',
  description: 'text?',
  image: 'text?',
  owner: 'text',
  members: 'list of texts',
  pending: 'list of texts?',
}

/** The company from its files' contents; throws the first mistake in them. */
export function checkCompany(files: Record<keyof Company, unknown>): Company {
  // `checkEntry` and `checkEntries` are assertions: after each call TypeScript knows the type of
  // the constant that was checked. Loops over these constants therefore have to stand below their
  // check.
  const { company, applications, sites, menus, users, dataModels } = files
  const objects = files.objects as BusinessObject[]
  checkEntry('company', company, 'the company', about)
  checkEntries('applications', applications, application)
  checkEntries('sites', sites, site)
  // The code is read before the object is checked, but only to name the file in a message.
  for (const object of objects) checkObject(`objects/${object.code}`, object)
  checkEntries('users', users, userValues)
  for (const { code, description, label } of applications) {
    // Clients cut the list of applications at brackets, and the label at commas.
    if (/[[\]]/.test(description ?? '')) throw new CompanyMistake(`applications.json: "${code}" has a bracket in its description.`)
    // A label stands in for the description, so a description with a comma passes as long as its
    // label has none.
    if ((label ?? description)?.includes(',')) throw new CompanyMistake(`applications.json: "${code}" needs a label without commas.`)
  }
  for (const user of users) {
    checkCodes(`users.json: "${user.code}"`, user.applications, 'applications.json', applications)
    checkCodes(`users.json: "${user.code}"`, user.sites, 'sites.json', sites)
  }
  // An empty list passes `checkEntries`, so it needs a check of its own.
  if (!users.length) throw new CompanyMistake('users.json: nobody is there who could sign in.')
  for (const { code, forms } of objects) {
    // A column can point to another object in two ways, by `object` and by what it is reckoned
    // from. Either may be missing, and the filter below drops those. This loop comes after all
    // objects are checked, since it goes into their forms and columns.
    const named = forms.flatMap(({ columns }) => columns.flatMap((column) => [column.object, reckonedFrom(column)]))
    checkCodes(
      `objects/${code}.json`,
      named.filter((one) => one !== undefined),
      'the folder',
      objects,
    )
  }
  // The codes of all objects are handed over, so the order of the objects doesn't matter to a
  // source.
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
  // The keys of the menus are free, so there is no table for them; each value must be a list of
  // items.
  for (const [code, items] of Object.entries(menus as object)) checkMenu(`menus.json: "${code}"`, items, objects)
  // Nothing was copied or converted on the way. The cast is needed because checking the separate
  // constants doesn't change the type of `files`.
  return files as unknown as Company
}

function checkCodes(who: string, codes: string[], where: string, listed: { code: string }[]): void {
  // The result is compared with undefined and not merely tested, so that an empty code is reported
  // too; `checkMenu` relies on this.
  const unknown = codes.find((code) => !listed.some((one) => one.code === code))
  if (unknown !== undefined) throw new CompanyMistake(`${who} has "${unknown}", which ${where} doesn't list.`)
}

function checkMenu(who: string, items: unknown, objects: BusinessObject[], level = 1): void {
  // The depth is checked before the items, so even an empty list one level too deep is refused.
  if (level > menuLevels) throw new CompanyMistake(`${who} has more than ${menuLevels} levels.`)
  checkEntries('menus', items, menuItem)
  // An item without an object gets an empty code. If it has no entries, page, component or
  // `freeze` either, `checkCodes` reports that code as unknown, so each such item has to name an
  // object. An item with entries is judged by those alone.
  for (const { entries, object = '', page, component, freeze } of items) {
    if (entries) checkMenu(who, entries, objects, level + 1)
    // What is frozen is never opened.
    else if (!freeze && !page && !component) checkCodes(who, [object], 'the folder of objects', objects)
  }
}
