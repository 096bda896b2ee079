import message from 'lucide-static/icons/message-square.svg?raw'
import { InAppBrowser } from '../../bridges/phone/inAppBrowser.ts'
import { icon } from '../../kit/icon.ts'
import { getValidDateString } from '../../kit/texts/dates.ts'
import { transCommentsPath } from '../../wire/records/transComments.ts'
import { canOpen, openScreen } from '../core/screens.ts'
import { session } from '../core/session.ts'
import type { Acted } from '../objects/actions/Acted.ts'
import type { RecordOption } from '../objects/actions/recordOptions.ts'
import { text } from './texts.ts'

/** The server's page with the comments on a record. It knows records by their key in its own writing. */
export function commentsAddress({ details, records }: Pick<Acted, 'details' | 'records'>): string {
  const parts = (records[0]?.key ?? '').replace(/:$/, '').split(':')
  const record = parts.map((part) => getValidDateString(part.trim(), 'dd-MMM-yyyy', 'yyyy-MM-dd')).join('~')
  return session.server.hostUrl + transCommentsPath({ object: details.name, record, refSeries: details.object.refSeries })
}

/** On iOS the web view has windows of its own for such pages. */
const hasWindows = (): boolean => session.device.platform === 'IOS'

async function getcomments(acted: Acted): Promise<void> {
  const address = commentsAddress(acted)
  if (hasWindows()) new InAppBrowser(address, 'location=no')
  else await openScreen('linkFrame', { title: acted.entry.title, address }, acted.from())
}

/** For the rows of lists. */
export const commentsOption = (acted: Acted): RecordOption | undefined =>
  acted.mode || !(hasWindows() || canOpen('linkFrame'))
    ? undefined
    : { title: text.comments, icon: () => icon(message), forSeveral: false, isGrave: false, run: () => getcomments(acted) }
