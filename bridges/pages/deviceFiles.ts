import { downloadDocument } from '../../client/device/files/downloadDocument.ts'
import { getFileURL } from '../../client/device/files/files.ts'
import { onPage } from '../../kit/window.ts'
import { documentPath } from '../../wire/documents/documentPath.ts'
import { answerScript, type Done, usualFolder } from './answerScript.ts'

const onServer = (path: string): string => `${onPage<() => string>('_getHostURL')?.() ?? ''}/${path.replace(/^\/+/, '')}`
/** Every address names the same type: the server goes by the document's own. */
export const addressOf = (id: string): string => onServer(documentPath(id, 'png'))

/** Saves what lies at a path below the server; answers with its address on the phone. */
export const fetchFrom = (path: string, folder: string | undefined, name: string): Promise<string> =>
  downloadDocument(onServer(path), folder || usualFolder, name)

/** What page scripts do with the files of the phone. */
export const deviceFiles = {
  fileExists: (folder: string | undefined, name: string, done?: Done) => answerScript(done, getFileURL(folder || usualFolder, name)),
  downloadFile: (id: string, folder: string | undefined, name: string, done?: Done) =>
    answerScript(done, downloadDocument(addressOf(id), folder || usualFolder, name)),
  downloadFileURL: (path: string, folder: string | undefined, name: string, done?: Done) =>
    answerScript(done, fetchFrom(path, folder, name)),
}
