import type { FetchManner } from '../../../kit/requests/fetchFile.ts'
import type { download } from './download.ts'
import { getFileURL, type Root, saveFile } from './files.ts'

/** In it lies a folder for each user, and one for the pictures of brands. */
export const copiesFolder = 'orel/cache/downloads/files'
export const folderOf = (owner: string): string => `${copiesFolder}/${owner}`

interface CopiedDocument {
  id: string
  name: string
}

/** Names of documents may hold anything, and be longer than those of files. */
const inFileName = (words: string): string => [...words.replace(/[\\/:*?"<>|#%\p{Cc}]/gu, '_')].slice(-50).join('')
/** Two documents may have one name, so the id comes with it. */
const fileOf = ({ id, name }: CopiedDocument): string => `${inFileName(id)}_${inFileName(name)}`

interface Place {
  /** Asked for each time, because each user has his own. */
  folder(): string
  fetch: typeof download
  root?: Root
}

/** Documents as files of the phone, for its own viewers and players. */
export const copiesIn = ({ folder, fetch, root }: Place) => ({
  /** Nothing when the phone has none. */
  find: (document: CopiedDocument): Promise<string | undefined> => getFileURL(folder(), fileOf(document), root).catch(() => undefined),
  /** Throws `SignedOut` when the user has been told why there is none, and `NotReached` where nobody has answered. */
  fetch: (address: string, document: CopiedDocument, manner?: FetchManner): Promise<string> =>
    fetch(address, folder(), fileOf(document), manner, root),
  keep: (content: Blob, document: CopiedDocument): Promise<string> => saveFile(content, folder(), fileOf(document), root),
  /** Where a copy lies or would lie, for players that open it themselves. */
  path: (document: CopiedDocument): string => `/${folder()}/${fileOf(document)}`,
})
