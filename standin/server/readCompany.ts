import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { CompanyMistake } from './checkEntry.ts'
import { checkCompany } from './company.ts'

/** Data and pictures of the company that is played: the folder that COMPANY names, or the sample. */
export const companyFolder = fileURLToPath(new URL(`companies/${process.env.COMPANY || 'sample'}/`, import.meta.url))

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
const readList = (file: string): unknown => (existsSync(`${companyFolder}${file}.json`) ? readFile(file) : [])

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
})
