import { currentPage } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { openScreen } from '../../core/screens.ts'
import type { Feed, FeedRow } from '../list/Feed.ts'
import { text } from '../texts.ts'

/** One page a record: "Back" leads through them to the list. */
export async function viewSelectedRows(feed: Feed, rows: readonly FeedRow[]): Promise<void> {
  if (!rows.length) return ZynAlert.showAlert(text.noRowSelected)
  for (const { key } of rows) await openScreen('editor', { object: feed.entry, mode: 'V', keys: key }, currentPage())
}
