import { readEach } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import type { Exchange } from '../exchange.ts'
import { readDataModel } from '../lookups/readDataModel.ts'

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

/** The rows of a reply: an object whose members are called "0", "1" and so on. */
export function readFigures(text: string): FigureRow[] {
  if (text.trim().length <= 2) return []
  const members = readObject(text)
  if (!members) throw new Error('No figures.')
  const rows = Object.keys(members).filter((name) => /^\d+$/.test(name))
  if (!rows.length && Object.keys(members).length) throw new Error('No rows of figures.')
  return readEach(
    'rows of figures',
    rows.map((name) => members[name]),
    asRow,
  )
}

export const writeFigures = (rows: readonly object[]): string => JSON.stringify({ ...rows })

/** The same from a data model, whose rows lie in a list. */
export const readModelFigures = (text: string): FigureRow[] =>
  /^\s*\{\s*"0"/.test(text) ? readFigures(text) : readDataModel(text).rows.map(asRow)

/** What else the source is told, beside the filters. */
export const sourceParameters = ({ name, report, view }: DataQuery): Record<string, string> => ({
  dataSourceName: name,
  reportName: report,
  viewOptionSelectd: view,
})

export const componentData: Exchange<DataQuery, FigureRow[]> = {
  method: 'GET',
  path: ({ from }) => `/vetra/${encodeURI(from.replace(/^\/+/, ''))}`,
  parameters: (query) => ({ ...Object.fromEntries(query.filters), ...sourceParameters(query) }),
  read: readFigures,
}
