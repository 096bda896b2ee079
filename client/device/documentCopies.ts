import { hasFileSystem } from '../../bridges/phone/fileSystem.ts'
import type { FetchManner } from '../../kit/requests/fetchFile.ts'
import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { presentOwner } from '../core/storage/userServers.ts'
import { downloadDocument } from './downloadDocument.ts'
import { deleteDirectory, deleteFile, fileNames, getFileURL, saveFile } from './files.ts'

/** Each user has a folder in it, and so have the pictures of brands. */
export const copiesFolder = 'orel/cache/downloads/files'
const folderOf = (owner: string): string => `${copiesFolder}/${owner}`

export interface CopiedDocument {
  id: string
  name: string
}

/** Names of documents may hold anything, and be longer than those of files. */
const inFileName = (words: string): string => [...words.replace(/[\\/:*?"<>|#%\p{Cc}]/gu, '_')].slice(-50).join('')
/** Two documents may have one name, so the id comes with it. */
const fileOf = ({ id, name }: CopiedDocument): string => `${inFileName(id)}_${inFileName(name)}`

/** Documents as files of the phone, for its own viewers and players. Each user has those that he has opened himself. */
export const documentCopies = {
  /** Nothing when the phone has none. */
  find: (document: CopiedDocument): Promise<string | undefined> =>
    getFileURL(folderOf(presentOwner()), fileOf(document)).catch(() => undefined),
  /** Throws `SignedOut` when the user has been told why there is none, and `NotReached` where nobody has answered. */
  fetch: (address: string, document: CopiedDocument, manner?: FetchManner): Promise<string> =>
    downloadDocument(address, folderOf(presentOwner()), fileOf(document), manner),
  keep: (content: Blob, document: CopiedDocument): Promise<string> => saveFile(content, folderOf(presentOwner()), fileOf(document)),
  /** Where a copy lies or would lie, for players that open it themselves. */
  path: (document: CopiedDocument): string => `/${folderOf(presentOwner())}/${fileOf(document)}`,
  forget: (owner: string): Promise<void> => deleteDirectory(folderOf(owner)),
}

const dropped = 'COPIES_BY_USER'

/** Older versions have put copies into the common folder, by their names alone: nobody knows whose they are. They go, once. */
export async function dropCommonCopies(): Promise<void> {
  if (keyValueStore.get(dropped) || !hasFileSystem()) return
  // What is no file is the folder of a brand or user, and stays.
  for (const name of await fileNames(copiesFolder)) await deleteFile(copiesFolder, name).catch(() => {})
  keyValueStore.set(dropped, 'Yes')
}
