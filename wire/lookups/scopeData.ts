import { readObject } from '../../kit/texts/readObject.ts'
import type { Options } from '../details/formMetadata.ts'
import type { Exchange } from '../exchange.ts'
import { readDataModel } from './readDataModel.ts'

/** The rows of a data model as what can be chosen. */
export function parseDataModelJsonToOptionMap(json: string): Options {
  const text = (value: unknown): string => String(value ?? '').trim()
  const { rows } = readDataModel(json)
  if (rows.length && !rows.some((row) => 'id' in row)) throw new Error('No options.')
  return rows.flatMap(({ id, value }) => (text(id) && text(value) ? [[text(value), text(id)] as const] : []))
}

/** What a user may choose in a list: the server keeps a file for each of both. */
export const scopeData: Exchange<{ user: string; source: string }, Options> = {
  needs: 'proof',
  method: 'GET',
  path: ({ user, source }) => `/vetra/resource/HeaderDataFiles/SCOPE_DATA/${encodeURIComponent(user)}/${encodeURIComponent(source)}.json`,
  parameters: () => ({}),
  read: parseDataModelJsonToOptionMap,
}

/** A file for all users: an object, as it stands. */
export const scopeObject: Exchange<{ source: string }, string> = {
  needs: 'proof',
  method: 'GET',
  path: ({ source }) => `/vetra/resource/HeaderDataFiles/SCOPE_DATA/${encodeURIComponent(source)}.json`,
  parameters: () => ({}),
  read(text) {
    if (!readObject(text)) throw new Error('No scope data.')
    return text
  },
}

/** The members of a scope object, each as JSON of its own: an object by its name, a list by that of the whole. */
export function readScopeEntries(scope: string, reply: string): Map<string, string> | 'no data' | 'no JSON' {
  if (/^\s*(?:<|$)/.test(reply)) return 'no data'
  try {
    const whole: unknown = JSON.parse(reply)
    if (!(whole instanceof Object) || Array.isArray(whole)) return 'no JSON'
    const members = Object.entries(whole).filter(([, value]) => value instanceof Object)
    return new Map(
      members.map(([name, value]) => [`${scope}_${Array.isArray(value) ? scope : name.trim()}`, JSON.stringify(value)] as const),
    )
  } catch {
    return 'no JSON'
  }
}
