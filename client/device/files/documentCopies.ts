import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { presentOwner } from '../../core/storage/userServers.ts'
import { copiesFolder, copiesIn, folderOf } from './copiesIn.ts'
import { downloadDocument } from './downloadDocument.ts'
import { deleteDirectory, deleteFile, fileNames } from './files.ts'

/** Each user has those that he has opened himself. */
export const documentCopies = {
  ...copiesIn({ folder: () => folderOf(presentOwner()), fetch: downloadDocument }),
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
