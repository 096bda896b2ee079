import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { type Company, CompanyMistake, checkCompany, companyFiles } from './company.ts'

const folderOf = (name: string): URL => new URL(`companies/${name}/`, import.meta.url)

/** Pictures and data of the company that is played: the folder that COMPANY names, or the sample. */
export const companyFolder = fileURLToPath(folderOf(process.env.COMPANY || 'sample'))

function readFile(file: string): unknown {
  try {
    return JSON.parse(readFileSync(`${companyFolder}${file}.json`, 'utf8'))
  } catch (error) {
    throw new CompanyMistake(`The company can't be read: ${companyFolder}${file}.json: ${(error as Error).message}`)
  }
}

export const company = checkCompany(
  Object.fromEntries(companyFiles.map((file) => [file, readFile(file)])) as Record<keyof Company, unknown>,
)
