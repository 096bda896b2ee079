import { downloadDocument } from '../../client/device/downloadDocument.ts'
import { getFileURL } from '../../client/device/files.ts'
import { errorText } from '../../kit/log.ts'
import type { FetchManner } from '../../kit/requests/fetchFile.ts'
import { onPage } from '../../kit/window.ts'
import { documentPath } from '../../wire/documents/documentPath.ts'

const usualFolder = 'orel/downloads'

/** Saves what lies at a path below the server; answers with its address on the phone. */
export function fetchFrom(path: string, folder: string | undefined, name: string, manner?: FetchManner): Promise<string> {
  const server = onPage<() => string>('_getHostURL')?.() ?? ''
  return downloadDocument(`${server}/${path.replace(/^\/+/, '')}`, folder || usualFolder, name, manner)
}

/** Every address names the same type: the server goes by the document's own. */
export const fetchDocument = (id: string, folder: string | undefined, name: string, manner?: FetchManner): Promise<string> =>
  fetchFrom(documentPath(id, 'png'), folder, name, manner)

type Done = (error: string | null, address: string | null) => void
const answer = (done: Done, work: Promise<string>): void =>
  void work.then(
    (address) => done(null, address),
    (error) => done(errorText(error), null),
  )

/** What page scripts do with the files of the phone. */
export const deviceFiles = {
  fileExists: (folder: string | undefined, name: string, done: Done) => answer(done, getFileURL(folder || usualFolder, name)),
  downloadFile: (id: string, folder: string | undefined, name: string, done: Done) => answer(done, fetchDocument(id, folder, name)),
  downloadFileURL: (path: string, folder: string | undefined, name: string, done: Done) => answer(done, fetchFrom(path, folder, name)),
}
