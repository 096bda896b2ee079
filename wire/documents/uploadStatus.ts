import { readObject } from '../../kit/texts/readObject.ts'

/** A file on its way to the server. */
export interface UploadEntry {
  id: string
  name: string
  /** In megabytes, with two decimals. */
  size: string
  /** The ending of its name. */
  type: string
  /** Where its picture lies; empty without one. */
  iconUrl: string
  /** How much of it has left, in per cent. */
  completed: number
  uploadSuccessful: boolean
  /** 1 when it won't arrive. */
  uploadingAborted: 0 | 1
}

/** What the client tells the component host of a file that is added while its user goes on working. `catagory`: to what it is added. */
export interface UploadStatus {
  catagory: string
  file: UploadEntry
  show: 1
}

export const writeUploadStatus = (catagory: string, file: UploadEntry): string =>
  JSON.stringify({ catagory, file, show: 1 } satisfies UploadStatus)

/** Throws when it is of no file. */
export function readUploadStatus(text: string): UploadStatus {
  const { catagory, file } = readObject(text) ?? {}
  if (!(file instanceof Object) || !('id' in file)) throw new Error('An upload without a file.')
  const { id, name, size, type, iconUrl, completed, uploadSuccessful, uploadingAborted } = file as Record<string, unknown>
  return {
    catagory: String(catagory ?? ''),
    file: {
      id: String(id),
      name: String(name ?? ''),
      size: String(size ?? ''),
      type: String(type ?? ''),
      iconUrl: String(iconUrl ?? ''),
      completed: Number(completed) || 0,
      uploadSuccessful: uploadSuccessful === true,
      uploadingAborted: uploadingAborted ? 1 : 0,
    },
    show: 1,
  }
}
