import { isSameName } from '../../kit/texts/isSameName.ts'
import { objectsIn } from '../../kit/texts/jsonValues.ts'

type Row = Record<string, unknown>

export interface DataModel {
  rows: Row[]
  /** Which of them count, by the values of a form; empty for all. */
  filter: string
  /** The data model whose rows these are, where that is another one. */
  name: string
}

/** The rows of a data model, in "DETAILS" or bare. Those made for lookups begin with their columns and what else is to be known of them. */
export function readDataModel(reply: unknown): DataModel {
  const model = typeof reply === 'string' ? JSON.parse(reply.trim() || '[]') : reply
  const all: Row[] | undefined = isEmpty(model) ? [] : Array.isArray(model) ? model : model?.DETAILS
  if (!Array.isArray(all)) throw new Error('No rows of a data model.')
  const about = all[1] ?? {}
  const isForLookups = 'FILTER_EXPR' in about || 'DATAMODEL_NAME' in about || (isNothing(all[1]) && hasOnlyNames(all[0]))
  const text = (name: string): string => (isForLookups ? String(about[name] ?? '').trim() : '')
  return { rows: objectsIn(isForLookups ? all.slice(2) : all), filter: text('FILTER_EXPR'), name: text('DATAMODEL_NAME') }
}

/** Without rows some servers leave the list out, or write "null" in its place. */
const isEmpty = (model: unknown): boolean =>
  model instanceof Object && !Array.isArray(model) && Object.entries(model).every(([name, value]) => name === 'DETAILS' && value === null)

const isNothing = (row?: Row): boolean => row !== undefined && !Object.keys(row).length

/** What else is to be known may be nothing: the columns tell by themselves that they are no row. Of bare rows the first may read the same. */
function hasOnlyNames(row?: Row): boolean {
  const columns = Object.entries(row ?? {})
  return columns.length > 0 && columns.every(([name, value]) => isSameName(name, String(value)))
}

/** The same as the server writes it for lookups. */
export const writeLookupModel = (columns: readonly string[], { rows, filter, name }: DataModel): string =>
  JSON.stringify({
    DETAILS: [Object.fromEntries(columns.map((column) => [column, column])), { FILTER_EXPR: filter, DATAMODEL_NAME: name }, ...rows],
  })
