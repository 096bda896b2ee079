/*
 * Finds, fetches and keeps copies of documents by name, in one folder on the phone.
 */
import { downloadDocument } from '../../../device/downloadDocument.ts'
import { getFileURL, saveFile } from '../../../device/files.ts'
import type { PhoneCopies } from '../Edition.ts'

/** Components and older versions look here, too. */
const folder = 'orel/cache/downloads/files'

export const phoneCopies: PhoneCopies = {
  // A failed look-up counts as no copy, so callers needn't catch anything.
  find: (name) => getFileURL(folder, name).catch(() => undefined),
  fetch: (address, name, manner) => downloadDocument(address, folder, name, manner),
  keep: (content, name) => saveFile(content, folder, name),
}
