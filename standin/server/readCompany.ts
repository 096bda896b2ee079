import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { type Company, CompanyMistake, checkCompany, companyFiles } from './company.ts'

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

export const company = checkCompany(
  Object.fromEntries(companyFiles.map((file) => [file, readFile(file)])) as Record<keyof Company, unknown>,
)
