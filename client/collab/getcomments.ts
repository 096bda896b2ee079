import message from 'lucide-static/icons/message-square.svg?raw'
import { InAppBrowser } from '../../bridges/phone/inAppBrowser.ts'
import { icon } from '../../kit/icon.ts'
import { getValidDateString } from '../../kit/texts/dates.ts'
import { transCommentsPath } from '../../wire/records/transComments.ts'
import { canOpen, makeScreen } from '../core/screens.ts'
import { session } from '../core/session.ts'
import type { Acted, ActedRecord } from '../objects/actions/Acted.ts'
import type { RecordOption } from '../objects/actions/recordOptions.ts'
import { keyValues } from '../objects/record/keyInfo.ts'
import { text } from './texts.ts'

/** The server's page with the comments on a record. It knows records by their key in its own writing. */
export function commentsAddress({ details }: Pick<Acted, 'details'>, { key, keyNames, data }: ActedRecord): string {
  const parts = keyValues(key, keyNames, (name) => data[name] ?? '')
  const record = parts.map((part) => getValidDateString(part, 'dd-MMM-yyyy', 'yyyy-MM-dd')).join('~')
  return session.server.hostUrl + transCommentsPath({ object: details.name, record, refSeries: details.object.refSeries })
}

/** On iOS the web view has windows of its own for such pages. */
const hasWindows = (): boolean => session.device.platform === 'IOS'

/** One page a record: "Back" leads through them to where the user was. */
async function getcomments(acted: Acted): Promise<void> {
  let below = acted.from()
  for (const record of acted.records) {
    const address = commentsAddress(acted, record)
    if (hasWindows()) await new Promise((closed) => new InAppBrowser(address, 'location=no').addEventListener('exit', closed))
    else {
      const page = await makeScreen('linkFrame', { title: acted.entry.title, address }, below)
      // What keeps one away keeps the others away, too.
      if (!page) return
      page.enter()
      below = page
    }
  }
}

/** For the rows of lists. */
export const commentsOption = (acted: Acted): RecordOption | undefined =>
  acted.mode || !(hasWindows() || canOpen('linkFrame'))
    ? undefined
    : { title: text.comments, icon: () => icon(message), forSeveral: true, isGrave: false, run: () => getcomments(acted) }
