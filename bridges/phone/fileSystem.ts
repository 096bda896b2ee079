import { onPage } from '../../kit/window.ts'
import { applicationStorage } from './window.ts'

type Done<Result> = (result: Result) => void
type Failed = (error: { code?: number }) => void

/** What the phone's file plugin gives for a file or folder. The browser's own types know only the half that reads. */
interface Entry {
  name: string
  toURL(): string
  remove(done: () => void, failed: Failed): void
}

export interface Writer {
  onwriteend: (() => void) | null
  onerror: (() => void) | null
  error?: { code?: number }
  write(content: Blob): void
}

export interface FileEntry extends Entry {
  file(done: Done<File>, failed: Failed): void
  createWriter(done: Done<Writer>, failed: Failed): void
  /** Takes the place of a file that has this name there. */
  moveTo(folder: Folder, name: string, done: Done<FileEntry>, failed: Failed): void
}

export interface Folder extends Entry {
  getDirectory(name: string, options: { create: boolean }, done: Done<Folder>, failed: Failed): void
  getFile(name: string, options: { create: boolean }, done: Done<FileEntry>, failed: Failed): void
  removeRecursively(done: () => void, failed: Failed): void
  createReader(): { readEntries(done: Done<(Folder | FileEntry)[]>, failed: Failed): void }
}

/**
 * The plugin's callbacks as a promise. Its errors are numbers; the user is told what they were about. `number` is the word before
 * the number; empty for none.
 */
export const fromPlugin = <Result>(
  mistake: string,
  ask: (done: Done<Result>, failed: Failed) => void,
  number = 'ERROR_CODE',
): Promise<Result> =>
  new Promise((done, failed) => ask(done, ({ code }) => failed(new Error(code && number ? `${mistake} ${number} : ${code}` : mistake))))

/** False where the phone, or the browser that plays one, keeps no files. */
export const hasFileSystem = (): boolean => onPage('requestFileSystem') !== undefined

/** What lies at an address of the phone, such as that of a picture which was just taken. */
export function entryAt<Found extends Entry = FileEntry>(address: string, mistake = 'No file found.', number = ''): Promise<Found> {
  const resolve = onPage<(url: string, done: Done<Found>, failed: Failed) => void>('resolveLocalFileSystemURL')
  return fromPlugin(mistake, (done, failed) => (resolve ? resolve(address, done, failed) : failed({})), number)
}

export const contentOf = (entry: FileEntry): Promise<File> =>
  fromPlugin('Failed while reading file.', (done, failed) => entry.file(done, failed), 'Error Code')

const noFileSystem = ['Unable to get file system.', 'ERROR CODE'] as const

/** The folder that all paths start from: the app's own on Android, elsewhere the root of what is kept for good. */
export async function startingFolder(): Promise<Folder> {
  const own = /Android/.test(navigator.userAgent) && applicationStorage()
  return own ? entryAt<Folder>(own, ...noFileSystem) : lastingFolder()
}

/** The root of what is kept for good, where other apps may look too. */
export async function lastingFolder(): Promise<Folder> {
  const [mistake, number] = noFileSystem
  const request = onPage<(kind: 1, size: 0, done: Done<{ root: Folder }>, failed: Failed) => void>('requestFileSystem')
  if (!request) throw new Error('"window.requestFileSystem" not found.')
  return (await fromPlugin<{ root: Folder }>(mistake, (done, failed) => request(1, 0, done, failed), number)).root
}
