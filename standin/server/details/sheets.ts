import { existsSync, readFileSync } from 'node:fs'
import { companyFolder } from '../readCompany.ts'

const sheetName = /^\w+\.xsl$/
const include = /<xsl:include href="([^"]*)"\/>/g

/** A style sheet of the company, with those in it that it includes: what draws rows may have no way to fetch more. */
export function readSheet(name: string): string | undefined {
  const path = `${companyFolder}objects/${name}`
  if (!sheetName.test(name) || !existsSync(path)) return undefined
  return readFileSync(path, 'utf8').replace(include, (_, other: string) => inside(readSheet(other) ?? ''))
}

const inside = (sheet: string): string => sheet.replace(/^.*?<xsl:stylesheet[^>]*>|<\/xsl:stylesheet>\s*$/gs, '')

const scriptName = /^\w+\.js$/

/** The rules that an object has in the client; most have none. */
export function readScript(name: string): string {
  const path = `${companyFolder}objects/${name}`
  return scriptName.test(name) && existsSync(path) ? readFileSync(path, 'utf8') : ''
}
