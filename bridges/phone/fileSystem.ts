import { onPage } from '../../kit/window.ts'
import { applicationStorage } from './window.ts'

type Done<Result> = (result: Result) => void
type Failed = (error: { code?: number; message?: string }) => void

/** What the phone's file plugin gives for a file or folder. The browser's own types know only the half that reads. */
interface Entry {
  name: string
  isDirectory: boolean
  toURL(): string
  remove(done: () => void, failed: Failed): void
}

export interface Writer {
  onwriteend: (() => void) | null
  onerror: (() => void) | null
  error?: { code?: number }
  write(content: Blob): void
  truncate(size: number): void
}

export interface FileEntry extends Entry {
  file(done: Done<File>, failed: Failed): void
  createWriter(done: Done<Writer>, failed: Failed): void
}

export interface Folder extends Entry {
  getDirectory(name: string, options: { create: boolean }, done: Done<Folder>, failed: Failed): void
  getFile(name: string, options: { create: boolean }, done: Done<FileEntry>, failed: Failed): void
  removeRecursively(done: () => void, failed: Failed): void
  createReader(): { readEntries(done: Done<(Folder | FileEntry)[]>, failed: Failed): void }
}

/** False where the phone, or the browser that plays one, keeps no files. */
export const hasFileSystem = (): boolean => onPage('requestFileSystem') !== undefined

/** The folder that all paths start from: the app's own on Android, elsewhere the root of what is kept for good. */
export function startingFolder(): Promise<Folder> {
  const own = /Android/.test(navigator.userAgent) && applicationStorage()
  return new Promise((done, failed) => {
    if (own) onPage<(url: string, done: Done<Folder>, failed: Failed) => void>('resolveLocalFileSystemURL')?.(own, done, failed)
    else {
      const request = onPage<(kind: 1, size: 0, done: Done<{ root: Folder }>, failed: Failed) => void>('requestFileSystem')
      if (request) request(1, 0, ({ root }) => done(root), failed)
      else failed(new Error('"window.requestFileSystem" not found.'))
    }
  })
}
