import type { DeviceStatus } from '../../wire/login.ts'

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
  objects: { code: string; title: string; type: string }[]
  users: User[]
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

const isText = (value: unknown): boolean => typeof value === 'string' && value.trim() !== ''
const kinds = {
  text: isText,
  'text or null': (value: unknown) => value === null || isText(value),
  'whole number': Number.isInteger,
  'true or false': (value: unknown) => typeof value === 'boolean',
  'list of texts': (value: unknown) => Array.isArray(value) && value.every(isText),
}
type Kind = keyof typeof kinds
type Entry = Record<string, unknown>
/** What each value is; a "?" marks those that may be left out. */
type Fields<Of> = { [Name in keyof Of]-?: Kind | `${Kind}?` }

const fields: { [File in keyof Company]: Fields<Company[File] extends (infer One)[] ? One : Company[File]> } = {
  company: {
    ...{ name: 'text', dateFormat: 'text', dateTimeFormat: 'text', build: 'text' },
    ...{ pageSize: 'whole number', minPasswordLength: 'whole number' },
  },
  applications: { code: 'text', description: 'text or null', label: 'text?', connection: 'text?' },
  sites: { code: 'text', description: 'text' },
  objects: { code: 'text', title: 'text', type: 'text' },
  users: {
    ...{ code: 'text', password: 'text', name: 'text', employee: 'text', type: 'text', language: 'text', level: 'text', profile: 'text' },
    ...{ applications: 'list of texts', sites: 'list of texts', position: 'text?', workflow: 'true or false?', locked: 'true or false?' },
    ...{ device: 'text?', deviceCode: 'text?', otherSession: 'text?' },
    ...{ message: 'text?', upgradeMessage: 'text?', recommendedMessage: 'text?' },
  },
}

export const companyFiles = Object.keys(fields) as (keyof Company)[]

/** One line that says which file is wrong, and where. */
export class CompanyMistake extends Error {
  override stack = this.message
}

/** The company from its files' contents; throws the first mistake in them. */
export function checkCompany(files: Record<keyof Company, unknown>): Company {
  for (const file of companyFiles) {
    if (file === 'company') checkEntry(file, files[file], 'the company')
    else if (Array.isArray(files[file])) for (const [place, entry] of files[file].entries()) checkEntry(file, entry, `entry ${place + 1}`)
    else throw new CompanyMistake(`${file}.json: expected a list.`)
  }
  const company = files as Company
  for (const { code, description, label } of company.applications) {
    // Clients cut the list of applications at brackets, and the label at commas.
    if (/[[\]]/.test(description ?? '')) throw new CompanyMistake(`applications.json: "${code}" has a bracket in its description.`)
    if ((label ?? description)?.includes(',')) throw new CompanyMistake(`applications.json: "${code}" needs a label without commas.`)
  }
  for (const user of company.users)
    for (const file of ['applications', 'sites'] as const)
      for (const code of user[file])
        if (!company[file].some((one) => one.code === code))
          throw new CompanyMistake(`users.json: "${user.code}" has "${code}", which ${file}.json doesn't list.`)
  if (!company.users.length) throw new CompanyMistake('users.json: nobody is there who could sign in.')
  return company
}

function checkEntry(file: keyof Company, entry: unknown, place: string): void {
  const known: Record<string, string> = fields[file]
  const values = (typeof entry === 'object' && entry ? entry : {}) as Entry
  const name = isText(values.code) ? `"${values.code}"` : place
  for (const field of Object.keys(values))
    if (!(field in known)) throw new CompanyMistake(`${file}.json: ${name} has "${field}", which means nothing here.`)
  for (const [field, kind] of Object.entries(known)) {
    if (kind.endsWith('?') && values[field] === undefined) continue
    const expected = kind.replace('?', '') as Kind
    if (!kinds[expected](values[field])) throw new CompanyMistake(`${file}.json: "${field}" of ${name} must be a ${expected}.`)
  }
}
