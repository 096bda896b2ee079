import { send } from '../../../kit/requests/transport.ts'
import { belowServer } from '../../host/serverAddress.ts'
import type { ReportData, Row } from './PivotReport.ts'

/** What a dashboard hands to a widget of rows, beside what it says about the report. */
export interface ComponentData extends ReportData {
  title?: string
  /** A file of rows below the server, in place of `data`. */
  filename?: string
  reportName?: string
  /** The markup of a row, where the server says how one looks. */
  template?: string
  /** The report behind a cell, bar or row. */
  linkMetadata?: string
  /** Only these rows: what was tapped in the dashboard around this one. */
  filterInfo?: { column?: string; value?: unknown }
}

/** The rows themselves, or an object that has them as its "data". */
export function rowsIn(data: unknown): Row[] {
  if (Array.isArray(data)) return data.filter((row) => row instanceof Object)
  return data instanceof Object && 'data' in data ? rowsIn(data.data) : []
}

export async function fetchRows(filename: string): Promise<Row[] | undefined> {
  const { status, text } = await send({ method: 'GET', url: belowServer(filename) })
  try {
    return status === 200 ? rowsIn(JSON.parse(text)) : undefined
  } catch {
    return undefined
  }
}

/** Those that were asked for. Rows that don't know the column were chosen by the server. */
export function onlyAsked(rows: readonly Row[], { column = '', value }: NonNullable<ComponentData['filterInfo']> = {}): readonly Row[] {
  return rows.some((row) => column in row) ? rows.filter((row) => String(row[column] ?? '').trim() === String(value ?? '').trim()) : rows
}
