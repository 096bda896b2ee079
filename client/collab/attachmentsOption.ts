import paperclip from 'lucide-static/icons/paperclip.svg?raw'
import { icon } from '../../kit/icon.ts'
import type { Acted } from '../objects/actions/Acted.ts'
import type { RecordOption } from '../objects/actions/recordOptions.ts'
import { text } from './texts.ts'

/** The documents of a record: from the row of a list, and from an open transaction, which has some once it is on the server. */
export function attachmentsOption({ details, records, mode, entry }: Acted): RecordOption | undefined {
  const [key = ''] = (records[0]?.key ?? '').split(':')
  if (!key || (mode && entry.type !== 'T')) return undefined
  // Whoever looks at a record changes nothing in it; from its row he does.
  const run = async (): Promise<void> => {
    const { showAttachmentsPopup } = await import('./showAttachmentsPopup.ts')
    showAttachmentsPopup(details.name, details.object.refSeries, key, mode === 'V' ? 'V' : 'E')
  }
  return { title: text.attachments, icon: () => icon(paperclip), forSeveral: false, isGrave: false, run }
}
