import { byName } from '../../../kit/texts/byName.ts'
import { columnValue } from '../../../kit/texts/columnOf.ts'
import { isSameName } from '../../../kit/texts/isSameName.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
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
  const row = findRow(feed, key)
  const keys = readList(feed.keyNames, ':')
  const fields = feed.showsLines ? undefined : wholeRow(feed, summary)
  // A row that is there keeps its key, by which its actions reach the record.
  if (row && fields) return void feed.update(row, Object.fromEntries(Object.entries(fields).filter(([name]) => !keys.includes(name))))
  if (row) return void feed.renew([row])
  // Without a key the user couldn't do anything with its row. Only the server knows whether it belongs among the rows of a search, and where.
  if (!fields || !keys.length || !keys.every((name) => fields[name]) || feed.search !== everything) return void feed.reload()
  feed.enterRow(writeFeedRow('1', { domID: String(feed.rows.length + 1), keys, fields }))
}

/** Enough of them to have all fields, also where the server leaves out what is empty. */
const rowsWithAll = 20

/** All that a row of the list has to say, from the summary of a record; nothing where that says less. */
function wholeRow({ rows, details }: ZynHomePage, summary: string): Record<string, string> | undefined {
  const [record] = summary ? readDetails(summary, 1) : []
  if (!record) return undefined
  const said = byName(Object.fromEntries([...record.fields].map(([name, { value, xml }]) => [name, xml === undefined ? value : undefined])))
  const names = new Set(rows.slice(0, rowsWithAll).flatMap(({ fields }) => fields.map(({ nodeName }) => nodeName)))
  const whole = [...names].flatMap((name) => {
    const value = columnValue(said, name)
    return value === undefined ? [] : [[name, value]]
  })
  // A column that was empty in all of them is filled in for the first time.
  const first = details.columns.flatMap(({ fieldName }) => (said[fieldName] && !names.has(fieldName) ? [[fieldName, said[fieldName]]] : []))
  return whole.length && whole.length === names.size ? Object.fromEntries([...whole, ...first]) : undefined
}

/** Where the server doesn't say what has become of a record, it may be gone. One that isn't here may have come, or have its lines here. */
function follow(feed: ZynHomePage, { keys, column, value = '' }: News['records changed']): void {
  const row = keys ? findRow(feed, keys) : undefined
  if (row && column) void feed.update(row, { [column]: value })
  else void (row ? feed.renew([row]) : feed.reload())
}
