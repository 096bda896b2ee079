import { existsSync, readFileSync } from 'node:fs'
import { company, companyFolder } from '../readCompany.ts'

/** An object that is like another one has that one's files, but for its own. */
function findFile(name: string): string | undefined {
  const path = `${companyFolder}objects/${name}`
  if (existsSync(path)) return path
  const like = company.objects.find((one) => one.like && new RegExp(`^${one.code}(?=[._])`).test(name))
  return like && findFile(like.like + name.slice(like.code.length))
}

const sheetName = /^\w+\.xsl$/
const include = /<xsl:include href="([^"]*)"\/>/g

/** A style sheet of the company, with those in it that it includes: what draws rows may have no way to fetch more. */
export function readSheet(name: string): string | undefined {
  const path = sheetName.test(name) && findFile(name)
  if (!path) return undefined
  return readFileSync(path, 'utf8').replace(include, (_, other: string) => inside(readSheet(other) ?? ''))
}

const inside = (sheet: string): string => sheet.replace(/^.*?<xsl:stylesheet[^>]*>|<\/xsl:stylesheet>\s*$/gs, '')

const scriptName = /^\w+\.js$/

/** The rules that an object has in the client; most have none. */
export function readScript(name: string): string {
  const path = scriptName.test(name) && findFile(name)
  return path ? readFileSync(path, 'utf8') : ''
}
