import { openObject } from '../../../bridges/phone/arObject.ts'
import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { openFile } from '../../../bridges/phone/fileOpener.ts'
import { showPdf } from '../../../bridges/phone/pdfViewer.ts'
import { playFile } from '../../../bridges/phone/videoPlayer.ts'
import { errorText } from '../../../kit/log.ts'
import { nameOpenFile, takeCredentials } from '../window.ts'

const mediaTypes = {
  HTML: 'text/html',
  PDF: 'application/pdf',
  OO_WORD: 'application/vnd.oasis.opendocument.text',
  OO_PRESENTATTION: 'application/vnd.oasis.opendocument.presentation',
  OO_SPREADSHEET: 'application/vnd.oasis.opendocument.spreadsheet',
  MS_EXCEL: 'application/vnd.oasis.opendocument.spreadsheet',
} as const

/** By the kind of a document; nothing for a kind that phones have no app for. */
export const getMimeType = (kind: string): string | undefined => (mediaTypes as Record<string, string>)[kind]

const opened = 'File open successfully.'

/** The error when a file doesn't reach its viewer. Errors of the viewer itself are passed on as they are. */
const exception = (reason: unknown): Error => new Error(`Exception : ${errorText(reason)}`)

/** Which pages the user has selected, and which of them are important. */
function readSelection(json: string): { selectedPages?: string; importantPages?: string } {
  try {
    return JSON.parse(json || '{}') ?? {}
  } catch (error) {
    throw exception(error)
  }
}

/** Opens a file of the phone in the viewer for documents of its kind. `usage` tells the viewer what it is opened for. */
export async function openFileByType(address: string, kind: string, title: string, usage: unknown = null, selection = ''): Promise<string> {
  // The credentials are taken first: they serve this file only, also when it can't be opened.
  const credentials = takeCredentials()
  const { selectedPages = '', importantPages = '' } = readSelection(selection)
  nameOpenFile(address)
  const path = address.replace('file://', '/').replace('file:/', '/')
  const type = kind.toUpperCase()
  if (!hasPhone()) throw exception('Plugin not found.')
  switch (type) {
    case 'VIDEO':
    case 'HTML':
      return String((await playFile(path, title, usage, credentials)) ?? '')
    case 'PDF':
      showPdf(path, mediaTypes.PDF, title, usage, credentials, selectedPages, importantPages)
      return opened
    case 'AR_OBJECT':
      return String((await openObject(path)) ?? '')
    case 'OO_WORD':
    case 'OO_PRESENTATTION':
    case 'OO_SPREADSHEET':
    case 'MS_EXCEL':
      await openFile(path, mediaTypes[type]).catch(() => {
        throw new Error('Fail to open')
      })
      return opened
    default:
      throw new Error(`Invalid file type [${type}]`)
  }
}
