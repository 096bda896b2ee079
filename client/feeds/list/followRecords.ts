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
  const known = [...record.fields].filter(([name, { xml }]) => name !== attributeNode && xml === undefined)
  const keys = feed.keyNames.split(':').filter(Boolean)
  // Without a key the user couldn't do anything with its row.
  if (!keys.length) return void feed.reload()
  const fields = Object.fromEntries(known.map(([name, { value }]) => [name, value]))
  // A row that is there keeps its key, by which its actions reach the record.
  if (row) return void feed.update(row, Object.fromEntries(Object.entries(fields).filter(([name]) => !keys.includes(name))))
  // A value may have a ":" of its own ("08:30"): then nobody knows which part of the key is whose.
  const parts = withoutColon(key).split(':')
  const hasKey = parts.length === keys.length || keys.every((name) => fields[name])
  // Only the server knows whether it belongs among the rows of a search, and where.
  if (!hasKey || feed.search !== everything) return void feed.reload()
  for (const [index, name] of keys.entries()) fields[name] ||= parts[index]!
  feed.enterRow(writeFeedRow(form, { domID: String(feed.rows.length + 1), keys, fields }))
}

/** Where the server doesn't say what has become of a record, it may be gone. */
function follow(feed: ZynHomePage, { keys, column, value = '' }: News['records changed']): void {
  if (!keys) return void feed.reload()
  const row = findRow(feed, keys)
  if (row && column) feed.update(row, { [column]: value })
  else if (row) void feed.renew([row])
}
