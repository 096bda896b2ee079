import { tell } from '../../../core/news.ts'
import { ZynStorage } from '../../../core/storage/ZynStorage.ts'
import { isDailyReport } from '../../../offline/entry/isDailyReport.ts'
import type { Editor } from '../../Editor.ts'

/** The server has deleted the record: what this phone has kept of it goes, too. */
export async function performOfflineAction(editor: Editor): Promise<void> {
  await ZynStorage.removeItem('LAST_TRANS_XML')
  if (isDailyReport(editor.entry.object.name)) tell('daily report stored', { letter: 'D', details: editor.rows.allDetails() })
}
