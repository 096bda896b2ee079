import type { Options } from '../details/formMetadata.ts'
import type { Exchange } from '../exchange.ts'

interface Row {
  id?: string | number
  value?: string | number
}

/** The rows of a data model, in "DETAILS" or bare, as what can be chosen. */
export function parseDataModelJsonToOptionMap(json: string): Options {
  const model: Row[] | { DETAILS: Row[] } = JSON.parse(json)
  const rows = Array.isArray(model) ? model : model.DETAILS
  return rows.flatMap(({ id = '', value = '' }) => (id === '' || value === '' ? [] : [[String(value).trim(), String(id).trim()] as const]))
}

/** What a user may choose in a list: the server keeps a file for each of both. */
export const scopeData: Exchange<{ user: string; source: string }, Options> = {
  method: 'GET',
  path: ({ user, source }) => `/vetra/resource/HeaderDataFiles/SCOPE_DATA/${encodeURIComponent(user)}/${encodeURIComponent(source)}.json`,
  parameters: () => ({}),
  read: parseDataModelJsonToOptionMap,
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
