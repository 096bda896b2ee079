import { exportCharts, saveChartPicture } from '../../../wire/figures/batchExport.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { change } from '../../core/requests/change.ts'

/** How the export of a chart has ended: "1" when its picture is saved. */
interface ExportStatus {
  statusCode: string
  DOMId: string
  statusMessage: string
}

/** The charts of this page that go into its PDF, in the order in which they were made; whose it is, and what it is about. */
const exported = { names: [] as string[], saved: 0, user: '', subject: '' }

/** A chart that its page will export. All of a page are announced before the first one is saved. */
export function announce(name: string, user: string, subject: string): void {
  exported.names.push(name)
  Object.assign(exported, { user, subject })
}

/** The PDF is made once the last picture is there; with one missing, it isn't. `close` ends the page, whose work is done then. */
export async function exportEnded({ statusCode, DOMId, statusMessage }: ExportStatus, close: () => void): Promise<void> {
  if (statusCode !== '1') {
    const what = `The chart with DOM Id ${DOMId} could not be saved on server. There was an error.`
    return ZynAlert.showAlert(`${what} Description : ${statusMessage}`)
  }
  exported.saved++
  if (exported.saved === exported.names.length && (await makeRequest(exported.user, exported.subject))) close()
}

const mayBeMade = 'No answer came: the PDF may have been made all the same. Look for it before you export it again.'

/** True once the server has the PDF. */
export async function makeRequest(user: string, subject: string): Promise<boolean> {
  if (!user) return false
  const answer = await change(exportCharts, { user, subject, pictures: exported.names }, { unsure: mayBeMade })
  if (answer.kind === 'not done') await ZynAlert.showAlert(`Http error ${answer.status}:${answer.message}`)
  if (answer.kind === 'refused' || answer.kind === 'unknown') await ZynAlert.showAlert(answer.message)
  return answer.kind === 'reply'
}

export async function savePicture(name: string, picture: Blob | undefined): Promise<ExportStatus> {
  const failed = (statusMessage: string): ExportStatus => ({ statusCode: '0', DOMId: name, statusMessage })
  if (!picture) return failed('No data found')
  const answer = await ask(saveChartPicture, { name, picture }, { busy: false })
  if (answer.kind === 'reply') return { statusCode: '1', DOMId: name, statusMessage: '' }
  return failed('message' in answer ? answer.message : '')
}
