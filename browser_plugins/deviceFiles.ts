import { lastingFolder } from '../bridges/phone/fileSystem.ts'
import { download } from '../client/device/download.ts'
import { getFileURL } from '../client/device/files.ts'
import { errorText } from '../kit/log.ts'
import { onPage } from '../kit/window.ts'
import { attachmentPath } from '../wire/documents/documentPath.ts'

const usualFolder = 'orel/downloads'

type Done = (error: string | null, address: string | null) => void
function answer(done: Done | undefined, work: Promise<string>): void {
  const tell: Done = (...said) => typeof done === 'function' && done(...said)
  work.then(
    (address) => tell(null, address),
    (error) => tell(errorText(error), null),
  )
}

/** What page scripts do with the files of the phone, below the root that all apps share. */
export const deviceFiles = {
  fileExists: (folder: string | undefined, name: string, done?: Done) =>
    answer(done, getFileURL(folder || usualFolder, name, lastingFolder)),
  downloadFile(id: string, folder: string | undefined, name: string, done?: Done) {
    const address = (onPage<() => string>('_getHostURL')?.() ?? '') + attachmentPath(id)
    answer(done, download(address, folder || usualFolder, name, undefined, lastingFolder))
  },
}
