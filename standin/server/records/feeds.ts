/*
 * Lists the records that a search finds, in two steps. The first request finds the rows and leaves
 * a function with the visitor, the second calls it by its number to write the file.
 */
import { writeFeedFile, writeFeedRow } from '../../../wire/records/feedRows.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { readSheet } from '../details/sheets.ts'
import { errorReply } from '../errors.ts'
import { findRows, wantedRows } from '../search/findRows.ts'
import type { Row } from './recipes.ts'

/** Rows are written into a file; the reply is its number. */
function listRows(object: BusinessObject, { visitor, values }: Asked): string {
  const records = recordsFor(visitor, object.code)
  const tests = wantedRows(object, values)
  if (!tests) return errorReply.named('E', "The search can't be read, or asks for a column that is gone.")
  const { CURR_ROW_NUM, UPTO_ROW_NUM } = values
  // Clients count rows from 1, findRows from 0: rows 21 to 40 are asked for as 20 and 40. Without
  // an upper number the end stays open.
  const { rows, total } = findRows(records, tests, Number(CURR_ROW_NUM || 1) - 1, UPTO_ROW_NUM ? Number(UPTO_ROW_NUM) : undefined)
  if (!rows.length) return 'Failure'
  const first = Number(CURR_ROW_NUM || 1)
  // Numbers go on across pages, so the first row of a page from 21 has domID 21.
  const write = (fields: Row, index: number): string =>
    writeFeedRow('1', { domID: String(first + index), keys: records.company.keyNames, fields })
  const sheet = readSheet(`${object.code}.xsl`) ? `/vetra/ZynRIA/xsl/${object.code}.xsl` : ''
  // push returns the new length, so the first list is number 1; listFile takes 1 off again.
  return `Success,${visitor.lists.push(() => writeFeedFile({ sheet, total, rows: rows.map(write) }))}`
}

const listFile = ({ visitor, values }: Asked): string =>
  visitor.lists[Number(/\d+/.exec(values.file ?? '')) - 1]?.() ?? errorReply.named('E', 'There is no such file.')

export const feeds: SessionAnswers = {
  'WEBWXPRIARequestHandlerServlet XML_DATA_HDR_LIST': about(listRows),
  'ZynRIA/HeaderDataFiles/': listFile,
  'ZynRIA/xsl/': ({ values }) => readSheet(values.file ?? '') ?? errorReply.named('E', 'There is no such file.'),
}
