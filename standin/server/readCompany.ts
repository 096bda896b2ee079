import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { checkCompany } from './checkCompany.ts'
import { CompanyMistake } from './checkEntry.ts'
import type { Company } from './company.ts'

/** By its name a folder that stands here, or any other by its path. */
const folderOf = (name: string): string =>
  /[/\\]/.test(name) ? join(resolve(name), '/') : fileURLToPath(new URL(`companies/${encodeURIComponent(name)}/`, import.meta.url))

const ownFolder = folderOf(process.env.COMPANY || 'sample')
const { like } = readFile('company', [ownFolder]) as Partial<Company['company']>
/** Pictures, documents and objects of the company that is played. */
export const companyFolder = like ? folderOf(like) : ownFolder
/** A file in the first one takes the place of that in the second. */
export const companyFolders = [ownFolder, companyFolder]

function readFile(file: string, folders = companyFolders): unknown {
  const paths = folders.map((folder) => `${folder}${file}.json`)
  const path = paths.find(existsSync)
  if (!path) throw new CompanyMistake(`The company has no file ${paths[0]}.`)
  try {
    return JSON.parse(readFileSync(path, 'utf8'))
  } catch (error) {
    throw new CompanyMistake(`${file}.json: ${(error as Error).message}`)
  }
}

/** Not every company has it. */
const readIfThere = (file: string, otherwise: unknown): unknown =>
  companyFolders.some((folder) => existsSync(`${folder}${file}.json`)) ? readFile(file) : otherwise
const readList = (file: string): unknown => readIfThere(file, [])

function readObject(code: string): object {
  const own = readFile(`objects/${code}`) as { like?: string }
  return { ...(own.like && (readFile(`objects/${own.like}`) as object)), ...own, code }
}

/** One file an object, named after it. What is found by its series is the object itself, and none that is like it. */
const readObjects = (): unknown[] =>
  (existsSync(`${companyFolder}objects`) ? readdirSync(`${companyFolder}objects`) : [])
    .filter((name) => name.endsWith('.json'))
    .map((name) => readObject(name.slice(0, -'.json'.length)))
    .sort((one, other) => Number('like' in one) - Number('like' in other))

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
