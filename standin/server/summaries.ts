/*
 * Gives a record out in two forms. The summary is drawn from the details that the client sends
 * along, without a look at stored records, while the download reads the stored record by its key.
 * In both, about hands in the business object, whose forms and columns decide what is shown or
 * written.
 */
import { writeText, writeXml } from '../../kit/xml.ts'
import { readDetails } from '../../wire/detailXml.ts'
import { writeFormRows } from '../../wire/formRows.ts'
import type { Asked, SessionAnswers } from './answers.ts'
import { recordsFor } from './businessData.ts'
import type { BusinessObject, Column } from './businessObject.ts'
import { about } from './descriptions.ts'
import { valuesOf } from './editing.ts'
import { errorReply } from './errors.ts'
import type { Row } from './recipes.ts'
import { toDetails } from './recordRows.ts'

/**
 * Shows an option's words for its code, else the value itself, else nothing. With the options Y:
 * Yes, a "Y" reads "Yes" and an "X" stays "X".
 */
const wordsOf = ({ name, options }: Column, row: Row): string => writeText(options?.[row[name] ?? ''] ?? row[name] ?? '')
const line = (cells: string[]): string => writeXml('tr', cells.join(''))

/** The finished record as a piece of markup: its header value by value, the rows of further forms as tables. */
function drawSummary({ forms }: BusinessObject, { values: { SUM_RESPONSE = '' } }: Asked): string {
  return forms
    .map(({ title, columns }, index) => {
      // Forms count from 1 in the details, so index 0 reads form 1.
      const rows = readDetails(SUM_RESPONSE, index + 1).map(valuesOf)
      // A column without a label, or without a value in any row, is left out of heads and cells
      // alike, so both keep the same places.
      const shown = columns.filter(({ name, label }) => label && rows.some((row) => row[name]))
      const heads = shown.map(({ label = '' }) => writeXml('th', writeText(label)))
      const cellsOf = (row: Row): string[] => shown.map((column) => writeXml('td', wordsOf(column, row)))
      const [first] = rows.map(cellsOf)
      // The first form sets each head beside its value from the first row; further forms have a
      // line of heads above their rows. Without rows no column is shown, so there are no heads and
      // the missing first row is never read.
      const lines = index
        ? [line(heads), ...rows.map((row) => line(cellsOf(row)))]
        : heads.map((head, place) => line([head, first![place]!]))
      return rows.length ? writeXml('h2', writeText(title)) + writeXml('table', lines.join(''), { class: 'table' }) : ''
    })
    .join('')
}

/** The record as a file. */
function downloadRecord(object: BusinessObject, { visitor, values: { REF_ID = '' } }: Asked): string {
  // Takes off one colon at the end: "SO-10000:" looks for "SO-10000".
  const key = REF_ID.replace(/:$/, '')
  const record = recordsFor(visitor, object.code).whole(key)
  return record ? writeFormRows(toDetails(visitor, object, record, key)) : errorReply.named('E', `There is no record "${key}".`)
}

export const summaries: SessionAnswers = {
  'SummaryServlet GET_SUMMARY_XML': about(drawSummary),
  'DownloadServlet DOWNLOAD_XML': about(downloadRecord),
}
