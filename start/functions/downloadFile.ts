import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { session } from '../../client/core/session.ts'
import { text } from '../../client/core/texts.ts'
import { downloadDocument } from '../../client/device/files/downloadDocument.ts'
import { errorText } from '../../kit/log.ts'
import { busy } from '../../kit/popups/busy.ts'
import { SignedOut } from '../../kit/requests/fetchFile.ts'

interface DownloadFileMessage {
  FILE_URL?: string
  FILE_NAME?: string
  DOWNLOAD_DIR?: string
}

/** Saves a file of the server on the phone, where the page that asks for it wants it. */
export async function downloadFile({ FILE_URL = '', FILE_NAME = '', DOWNLOAD_DIR = '' }: DownloadFileMessage): Promise<void> {
  const { href } = new URL(FILE_URL, session.server.hostUrl)
  try {
    await busy(text.loading, (signal) => downloadDocument(href, DOWNLOAD_DIR, FILE_NAME, { signal }), new AbortController())
  } catch (error) {
    if (!(error instanceof SignedOut)) await ZynAlert.showAlert(errorText(error))
  }
}
