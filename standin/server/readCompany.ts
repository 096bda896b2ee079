import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { checkCompany } from './checkCompany.ts'
import { CompanyMistake } from './checkEntry.ts'

const given = process.env.COMPANY || 'sample'
/** Data and pictures of the company that is played: by its name a folder that stands here, or any other by its path. */
export const companyFolder = /[/\\]/.test(given)
  ? join(resolve(given), '/')
  : fileURLToPath(new URL(`companies/${encodeURIComponent(given)}/`, import.meta.url))

function readFile(file: string): unknown {
  const path = `${companyFolder}${file}.json`
  if (!existsSync(path)) throw new CompanyMistake(`The company has no file ${path}.`)
  try {
    return JSON.parse(readFileSync(path, 'utf8'))
  } catch (error) {
    throw new CompanyMistake(`${file}.json: ${(error as Error).message}`)
  }
}

/** Not every company has it. */
const readIfThere = (file: string, otherwise: unknown): unknown => (existsSync(`${companyFolder}${file}.json`) ? readFile(file) : otherwise)
const readList = (file: string): unknown => readIfThere(file, [])

/** One file an object, named after it. */
const readObjects = (): unknown[] =>
  (existsSync(`${companyFolder}objects`) ? readdirSync(`${companyFolder}objects`) : [])
    .filter((name) => name.endsWith('.json'))
    .map((name) => name.slice(0, -'.json'.length))
    .map((code) => ({ code, ...(readFile(`objects/${code}`) as object) }))

export const company = checkCompany({
  company: readFile('company'),
  applications: readFile('applications'),
  sites: readFile('sites'),
  menus: readFile('menus'),
  objects: readObjects(),
  users: readFile('users'),
  dataModels: readList('dataModels'),
  towns: readList('towns'),
  inbox: readList('inbox'),
  groups: readList('groups'),
  circles: readList('circles'),
  assistant: readIfThere('assistant', { greeting: { text: 'Hello, {name}.' }, unknown: { text: 'I can’t answer that.' }, intents: [] }),
  dashboards: readIfThere('dashboards', { pages: {}, reports: [], sources: [], lists: {} }),
  invitations: readIfThere('invitations', { licences: {}, lists: {}, sent: [] }),
  surveys: readIfThere('surveys', { surveys: [], agreed: [] }),
  fieldForce: readIfThere('fieldForce', {}),
})
