import type { DeviceStatus } from '../../wire/login.ts'
import { type BusinessObject, checkObject } from './businessObject.ts'
import { CompanyMistake, checkEntries, checkEntry, type Fields } from './checkEntry.ts'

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
  applications: { code: string; description: string | null; label?: string; connection?: string }[]
  sites: { code: string; description: string }[]
  menus: Record<string, MenuItem[]>
  objects: BusinessObject[]
  users: User[]
}

/** A folder with further entries, or an object. */
export interface MenuItem {
  title?: string
  object?: string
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
  position?: string
  workflow?: boolean
  locked?: boolean
  device?: DeviceStatus
  deviceCode?: string
  otherSession?: string
  message?: string
  upgradeMessage?: string
  recommendedMessage?: string
}

const about: Fields<Company['company']> = {
  ...{ name: 'text', dateFormat: 'text', dateTimeFormat: 'text', build: 'text' },
  ...{ pageSize: 'whole number', minPasswordLength: 'whole number' },
}
const application: Fields<Company['applications'][0]> = { code: 'text', description: 'text or null', label: 'text?', connection: 'text?' }
const site: Fields<Company['sites'][0]> = { code: 'text', description: 'text' }
const menuItem: Fields<MenuItem> = {
  ...{ title: 'text?', object: 'text?', icon: 'text?', entries: 'list?', favourite: 'text?', freeze: 'text?', adHoc: 'true or false?' },
}
const userValues: Fields<User> = {
  ...{ code: 'text', password: 'text', name: 'text', employee: 'text', type: 'text', language: 'text', level: 'text', profile: 'text' },
  ...{ applications: 'list of texts', sites: 'list of texts', position: 'text?', workflow: 'true or false?', locked: 'true or false?' },
  ...{ device: 'text?', deviceCode: 'text?', otherSession: 'text?' },
  ...{ message: 'text?', upgradeMessage: 'text?', recommendedMessage: 'text?' },
}

/** The company from its files' contents; throws the first mistake in them. */
export function checkCompany(files: Record<keyof Company, unknown>): Company {
  const { company, applications, sites, menus, objects, users } = files
  checkEntry('company', company, 'the company', about)
  checkEntries('applications', applications, application)
  checkEntries('sites', sites, site)
  for (const object of objects as { code: string }[]) checkObject(`objects/${object.code}`, object)
  checkEntries('users', users, userValues)
  for (const { code, description, label } of applications) {
    // Clients cut the list of applications at brackets, and the label at commas.
    if (/[[\]]/.test(description ?? '')) throw new CompanyMistake(`applications.json: "${code}" has a bracket in its description.`)
    if ((label ?? description)?.includes(',')) throw new CompanyMistake(`applications.json: "${code}" needs a label without commas.`)
  }
  for (const user of users) {
    checkCodes('applications', user, applications)
    checkCodes('sites', user, sites)
  }
  if (!users.length) throw new CompanyMistake('users.json: nobody is there who could sign in.')
  const whole = files as unknown as Company
  for (const entries of Object.values(menus as object)) checkMenu(entries, whole.objects)
  return whole
}

function checkCodes(file: 'applications' | 'sites', user: User, listed: { code: string }[]): void {
  for (const code of user[file])
    if (!listed.some((one) => one.code === code))
      throw new CompanyMistake(`users.json: "${user.code}" has "${code}", which ${file}.json doesn't list.`)
}

function checkMenu(entries: unknown, objects: BusinessObject[]): void {
  checkEntries('menus', entries, menuItem)
  for (const { entries: further, object, freeze } of entries) {
    if (further) checkMenu(further, objects)
    // What is frozen is never opened.
    else if (!freeze && !objects.some(({ code }) => code === object))
      throw new CompanyMistake(`menus.json: there is no object "${object}".`)
  }
}
