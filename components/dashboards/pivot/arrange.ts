import { columnsOf, type Row } from '../data/componentRows.ts'
import { captionOf, type PivotReport, type Place, places, type ReportField } from './PivotReport.ts'

/** All fields that a report can have: those that are named somewhere, and the other columns of its rows. */
export function fieldsFor(reports: readonly PivotReport[], rows: readonly Row[]): ReportField[] {
  const named = reports.flatMap(({ slice }) => places.flatMap((place) => slice[place]))
  const fields = new Map<string, ReportField>()
  for (const field of [...named, ...columnsOf(rows).map((id) => ({ id, value: captionOf(id) }))])
    if (!fields.has(field.id)) fields.set(field.id, field)
  return [...fields.values()]
}

/** The fields of a report are told apart by themselves: one column may be there twice, with its sum and its count. */
export const placeOf = ({ slice }: PivotReport, field: ReportField): Place | undefined =>
  places.find((place) => slice[place].includes(field))

export const isAway = ({ slice }: PivotReport, { id }: ReportField): boolean =>
  !places.some((place) => slice[place].some((field) => field.id === id))

/** The report with a field at the end of a place, or at its beginning, or without it. */
export function put(report: PivotReport, field: ReportField, place: Place | undefined, isFirst = false): PivotReport {
  const slice = { ...report.slice }
  for (const one of places) slice[one] = slice[one].filter((other) => other !== field)
  if (place) slice[place] = isFirst ? [field, ...slice[place]] : [...slice[place], field]
  return { ...report, slice }
}

/** One up (-1) or down (1); at the end of its place it goes on into the next one. */
export function move(report: PivotReport, field: ReportField, step: 1 | -1): PivotReport {
  const place = placeOf(report, field)
  if (!place) return step < 0 ? put(report, field, 'measures') : report
  const fields = [...report.slice[place]]
  const from = fields.indexOf(field)
  const to = from + step
  if (to in fields) {
    fields.splice(to, 0, ...fields.splice(from, 1))
    return { ...report, slice: { ...report.slice, [place]: fields } }
  }
  const next = places.indexOf(place) + step
  if (next < 0) return report
  return put(report, field, places[next], step > 0)
}

/** The report with another field in the place of one. */
export function exchange(report: PivotReport, field: ReportField, other: ReportField): PivotReport {
  const slice = { ...report.slice }
  for (const place of places) slice[place] = slice[place].map((one) => (one === field ? other : one))
  return { ...report, slice }
}
