import { countedFigure } from '../../kit/texts/readFigure.ts'
import { elementsOf } from '../../kit/texts/xml.ts'
import { readRows } from '../records/detailXml.ts'

/** What somebody has done on a day, as the figures of the day count it. */
export interface DailyReport {
  /** In capitals, as the figures have it. */
  date: string
  calls: number
  displays: number
  lines: { item: string; quantity: number; value: number; customer: string }[]
}

/** The names of columns come in any case. */
function textIn(row: Element, name: string): string {
  const found = [...row.children].find(({ nodeName }) => nodeName.toLowerCase() === name)
  return found?.textContent?.trim() ?? ''
}

/** Reads the rows of a daily report: its day, the calls, what was ordered at each, and what was displayed. */
export function readDailyReport(details: string): DailyReport {
  const root = readRows(details)
  if (!root) throw new Error('No rows of a daily report.')
  const rowsOf = (form: number): Element[] => elementsOf(root, `Detail${form}`)
  return {
    date:
      rowsOf(1)
        .map((row) => textIn(row, 'event_date'))
        .filter(Boolean)
        .at(-1)
        ?.toUpperCase() ?? '',
    calls: rowsOf(4).length,
    displays: rowsOf(7).length,
    lines: rowsOf(5).map((row) => ({
      item: textIn(row, 'item_descr').replaceAll('*', ''),
      quantity: countedFigure(textIn(row, 'quantity')),
      value: countedFigure(textIn(row, 'value')),
      customer: textIn(row, 'strg_code'),
    })),
  }
}
