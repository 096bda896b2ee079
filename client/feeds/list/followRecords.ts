import { isSameName } from '../../../kit/texts/isSameName.ts'
import { attributeNode, readDetails } from '../../../wire/records/detailXml.ts'
import { writeFeedRow } from '../../../wire/records/feedRows.ts'
import { everything } from '../../../wire/search/feedSearch.ts'
import { hear, type News } from '../../core/news.ts'
import type { ZynHomePage } from './ZynHomePage.ts'

const withoutColon = (key: string): string => key.replace(/:$/, '')
const findRow = ({ rows }: ZynHomePage, key: string) => rows.find((row) => withoutColon(row.key) === withoutColon(key))

/** What is booked or done elsewhere shows in a list of the same object. */
export function followRecords(feed: ZynHomePage, until: AbortSignal): void {
  hear('transaction finished', (done) => isSameName(done.object, feed.object) && updateRowFromSummary(feed, done), until)
  // A list that is in sight has changed its row itself.
  hear(
    'records changed',
    (change) => isSameName(change.object, feed.object) && !feed.page.element.isConnected && follow(feed, change),
    until,
  )
}

/** The row of a booked record says what the record says now. A new one is added to a list that shows everything. */
function updateRowFromSummary(feed: ZynHomePage, { summary, key }: News['transaction finished']): void {
  const form = feed.details.object.feedForm || '1'
  const record = summary ? readDetails(summary, Number(form))[0] : undefined
  const row = findRow(feed, key)
  // Only the server knows what the record says now.
  if (!record) return void (row ? feed.renew([row]) : feed.reload())
  const fields = [...record.fields].filter(([name, { xml }]) => name !== attributeNode && xml === undefined)
  const keys = feed.keyNames.split(':').filter(Boolean)
  // Without a key the user couldn't do anything with its row.
  if (!keys.length) return void feed.reload()
  const keyValues = withoutColon(key).split(':')
  const values = {
    ...Object.fromEntries(fields.map(([name, { value }]) => [name, value])),
    ...Object.fromEntries(keys.map((name, index) => [name, keyValues[index] ?? ''])),
  }
  if (row) feed.update(row, values)
  else if (feed.search === everything) feed.enterRow(writeFeedRow(form, { domID: String(feed.rows.length + 1), keys, fields: values }))
  // Only the server knows whether it belongs among these, and where.
  else void feed.reload()
}

/** Where the server doesn't say what has become of a record, it may be gone. */
function follow(feed: ZynHomePage, { keys, column, value = '' }: News['records changed']): void {
  if (!keys) return void feed.reload()
  const row = findRow(feed, keys)
  if (row && column) feed.update(row, { [column]: value })
  else if (row) void feed.renew([row])
}
