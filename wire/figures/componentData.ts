import { readEach } from '../../kit/texts/jsonValues.ts'
import type { Exchange } from '../exchange.ts'
import { readDataModel } from '../lookups/readDataModel.ts'
import { isNothing } from '../xmlReply.ts'

/** Column -> value, as texts. */
export type FigureRow = Readonly<Record<string, string>>

/** What a component of a report shows. */
export interface DataQuery {
  /** The servlet or data model that has it. */
  from: string
  /** Which of its data. */
  name: string
  report: string
  view: string
  /** Parameter -> value; several values are joined by ",". */
  filters: readonly (readonly [parameter: string, value: string])[]
}

/** A value as people read it: without blanks around it, and nothing for what is missing. */
const asText = (value: unknown): string =>
  value === null || value === undefined ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value).trim()

const asRow = (row: object): FigureRow => Object.fromEntries(Object.entries(row).map(([name, value]) => [name, asText(value)]))

/** The rows of a reply: a list, or an object whose members are called "0", "1" and so on. */
export function readFigures(text: string): FigureRow[] {
  if (isNothing(text) || text.trim().length <= 2) return []
  const reply: unknown = JSON.parse(text)
  if (!(reply instanceof Object)) throw new Error('No figures.')
  const members = Object.entries(reply)
  const rows = members.flatMap(([name, row]) => (/^\d+$/.test(name) ? [row] : []))
  if (!rows.length && members.length) throw new Error('No rows of figures.')
  return readEach('rows of figures', rows, asRow)
}

export const writeFigures = (rows: readonly object[]): string => JSON.stringify({ ...rows })

/** The same from a data model, whose rows lie in a list. */
export const readModelFigures = (text: string): FigureRow[] =>
  /^\s*\{\s*(?:"0"|\})/.test(text) ? readFigures(text) : readDataModel(text).rows.map(asRow)

const besideFilters = ['dataSourceName', 'reportName', 'viewOptionSelectd'] as const

/** What else the source is told, beside the filters. */
const sourceParameters = ({ name, report, view }: DataQuery): Record<(typeof besideFilters)[number], string> => ({
  dataSourceName: name,
  reportName: report,
  viewOptionSelectd: view,
})

/** Signs that would end a value. All others stand as they are: under that text phones have the rows. */
const encode = (value: string): string => value.replace(/[%&=#+]/g, encodeURIComponent)

/** What a data model is asked for. `key`: by which the phone finds its rows again. */
export function scopeOf(query: DataQuery): { key: string; parameters: string } {
  const key = query.filters.map(([parameter, value]) => `${parameter}=${encode(value)}`).join('&')
  return { key, parameters: [key, new URLSearchParams(sourceParameters(query)).toString()].filter(Boolean).join('&') }
}

/** The filters of a scope that have a value. */
export const filtersIn = (parameters: string): [parameter: string, value: string][] =>
  [...new URLSearchParams(parameters)].filter(([name, value]) => value && !(besideFilters as readonly string[]).includes(name))

export const componentData: Exchange<DataQuery, FigureRow[]> = {
  needs: 'proof',
  method: 'GET',
  path: ({ from }) => `/vetra/${encodeURI(from.replace(/^\/+/, ''))}`,
  parameters(query) {
    // Two filters may have one parameter: the source gets both.
    const values: Record<string, string[]> = {}
    for (const [parameter, value] of query.filters) values[parameter] = [...(values[parameter] ?? []), value]
    return { ...values, ...sourceParameters(query) }
  },
  read: readFigures,
  nothing: '{}',
}
