import { usualFolder } from '../bridges/pages/answerScript.ts'
import { lastingFolder } from '../bridges/phone/fileSystem.ts'
import { download } from '../client/device/files/download.ts'
import { getFileURL } from '../client/device/files/files.ts'
import { onPage } from '../kit/window.ts'
import { attachmentPath } from '../wire/documents/documentPath.ts'

/** Files of the phone, below the root that all apps share: where each of them lies. */
export const deviceFiles = {
  find: (folder: string | undefined, name: string): Promise<string> => getFileURL(folder || usualFolder, name, lastingFolder),
  async fetch(id: string, folder: string | undefined, name: string): Promise<string> {
    const address = (onPage<() => string>('_getHostURL')?.() ?? '') + attachmentPath(id)
    return download(address, folder || usualFolder, name, undefined, lastingFolder)
  },
}
