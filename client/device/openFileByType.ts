import { openObject } from '../../bridges/phone/arObject.ts'
import { openFile } from '../../bridges/phone/fileOpener.ts'
import { showPdf } from '../../bridges/phone/pdfViewer.ts'
import { playFile } from '../../bridges/phone/videoPlayer.ts'
import { nameOpenFile, takeCredentials } from './window.ts'

const mediaTypes: Record<string, string> = {
  HTML: 'text/html',
  PDF: 'application/pdf',
  OO_WORD: 'application/vnd.oasis.opendocument.text',
  OO_PRESENTATTION: 'application/vnd.oasis.opendocument.presentation',
  OO_SPREADSHEET: 'application/vnd.oasis.opendocument.spreadsheet',
  MS_EXCEL: 'application/vnd.oasis.opendocument.spreadsheet',
}

/** By the kind of a document; nothing for a kind that phones have no app for. */
export const getMimeType = (kind: string): string | undefined => mediaTypes[kind]

const opened = 'File open successfully.'

/**
 * Opens a file of the phone in the viewer for documents of its kind. `usage` tells the viewer what it is opened for; `pages` says as
 * JSON which pages are selected, and which of them are important.
 */
export async function openFileByType(address: string, kind: string, title: string, usage: unknown = null, pages = ''): Promise<string> {
  const { selectedPages = '', importantPages = '' } = JSON.parse(pages || '{}')
  const credentials = takeCredentials()
  nameOpenFile(address)
  const path = address.replace('file://', '/').replace('file:/', '/')
  const type = kind.toUpperCase()
  switch (type) {
    case 'VIDEO':
    case 'HTML':
      return String((await playFile(path, title, usage, credentials)) ?? '')
    case 'PDF':
      showPdf(path, 'application/pdf', title, usage, credentials, selectedPages, importantPages)
      return opened
    case 'AR_OBJECT':
      return String((await openObject(path)) ?? '')
    case 'OO_WORD':
    case 'OO_PRESENTATTION':
    case 'OO_SPREADSHEET':
    case 'MS_EXCEL':
      await openFile(path, mediaTypes[type]!).catch(() => {
        throw new Error('Fail to open')
      })
      return opened
    default:
      throw new Error(`Invalid file type [${type}]`)
  }
}
