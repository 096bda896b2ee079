import { textOf } from '../../../kit/texts/xml.ts'
import { readRows } from '../../../wire/records/detailXml.ts'
import { isDailyReport } from './isDailyReport.ts'

/** The date of a daily report, by which it is known: each day has one. Empty for any other record, whatever dates it has. */
export function eventDateOf(object: string, details: string): string {
  const root = isDailyReport(object) ? readRows(details) : undefined
  return root ? textOf(root, 'event_date').trim() : ''
}
