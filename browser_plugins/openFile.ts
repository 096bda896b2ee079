import { hasPhone } from '../bridges/phone/bridge.ts'
import { showPdf } from '../bridges/phone/pdfViewer.ts'
import { playFile } from '../bridges/phone/videoPlayer.ts'
import { getMimeType } from '../client/device/files/openFileByType.ts'

const shown = ['PDF', 'OO_WORD', 'OO_SPREADSHEET', 'OO_PRESENTATTION']

/** Opens a file of the phone in the viewer or player for its kind. `openedAt` names the log that these leave. */
export async function openFile(address: string, kind: string, _title: string, openedAt: string): Promise<string> {
  const path = address.replace('file://', '/').replace('file:/', '/')
  const type = kind.toUpperCase()
  if (!hasPhone()) throw new Error('Exception : Plugin not found.')
  if (['VIDEO', 'HTML'].includes(type)) return String((await playFile(path, openedAt)) ?? '')
  if (!shown.includes(type)) throw new Error(`Invalid file type [${type}]`)
  showPdf(path, getMimeType(type)!, openedAt)
  return 'File open successfully.'
}
