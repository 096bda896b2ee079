/*
 * Answers two requests about a single record. The summary is drawn from the rows that the request
 * itself carries in SUM_RESPONSE, without looking the record up, while the download finds the
 * record by REF_ID and replies with the rows of all its forms.
 */
import { writeText, writeXml } from '../../../kit/texts/xml.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { inWords } from '../lookups/choices.ts'
import type { Row } from './recipes.ts'
import { toRow, writeRecord } from './recordRows.ts'

const line = (cells: string[]): string => writeXml('tr', cells.join(''))

/** The finished record as a piece of markup: its header value by value, the rows of further forms as tables. */
function drawSummary({ forms }: BusinessObject, { values: { SUM_RESPONSE = '' } }: Asked): string {
  return forms
    .map(({ title, columns }, index) => {
      const rows = readDetails(SUM_RESPONSE, index + 1).map(toRow)
      // One filled row is enough to keep a column, and the other rows then get an empty cell. A
      // column without a label is left out even when it has values.
      const shown = columns.filter(({ name, label }) => label && rows.some((row) => row[name]))
      const heads = shown.map(({ label = '' }) => writeXml('th', writeText(label)))
      const cellsOf = (row: Row): string[] => shown.map((column) => writeXml('td', writeText(inWords(column, row[column.name]))))
      const [first] = rows.map(cellsOf)
      // Only the first form, at index 0, is laid out with a head beside each value, and just its
      // first row counts. Without rows no column is shown, so `first` isn't read when it is
      // undefined.
      const lines = index
        ? [line(heads), ...rows.map((row) => line(cellsOf(row)))]
        : heads.map((head, place) => line([head, first![place]!]))
      return rows.length ? writeXml('h2', writeText(title)) + writeXml('table', lines.join(''), { class: 'table' }) : ''
    })
    .join('')
}

export const summaries: SessionAnswers = {
  'SummaryServlet GET_SUMMARY_XML': about(drawSummary),
  // The record as a file.
  'DownloadServlet DOWNLOAD_XML': about((object, { visitor, values: { REF_ID = '' } }) => writeRecord(visitor, object, REF_ID)),
}
