import { InAppBrowser } from '../../../bridges/phone/inAppBrowser.ts'
import { getValidDateString } from '../../../kit/dates.ts'
import { transCommentsPath } from '../../../wire/records/transComments.ts'
import { canOpen, openScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import type { Feed, FeedRow } from '../list/Feed.ts'

/** The server's page with the comments on a record. It knows records by their key in its own writing. */
export function commentsAddress({ object, details }: Pick<Feed, 'object' | 'details'>, { key }: Pick<FeedRow, 'key'>): string {
  const parts = key.replace(/:$/, '').split(':')
  const record = parts.map((part) => getValidDateString(part.trim(), 'dd-MMM-yyyy', 'yyyy-MM-dd')).join('~')
  return session.server.hostUrl + transCommentsPath({ object, record, refSeries: details.object.refSeries })
}

/** On iOS the web view has windows of its own for such pages. */
const hasWindows = (): boolean => session.device.platform === 'IOS'
export const canOpenComments = (): boolean => hasWindows() || canOpen('linkFrame')

export async function getcomments(feed: Feed, row: FeedRow): Promise<void> {
  const address = commentsAddress(feed, row)
  if (hasWindows()) new InAppBrowser(address, 'location=no')
  else await openScreen('linkFrame', { title: feed.entry.title, address }, feed.page)
}
