import { newLocalId } from '../../../device/caches/newLocalId.ts'

/** A file that the user has chosen, with all that he has said of it. */
export interface ChosenFile {
  /** Names it in the ids of its elements, too. */
  readonly id: number
  /** The same however often the file is sent. */
  readonly localId: string
  readonly name: string
  readonly size: number
  /** Nothing for a document of the library: the server has it. */
  readonly content?: File
  readonly libraryId?: string
  description: string
  /** In the server's own writing; empty for one that doesn't expire. */
  expiryDate: string
  mayDownload: '2' | '0'
}

/** A file of the phone, or a document of the library. */
export type Found = Pick<ChosenFile, 'name' | 'size' | 'content' | 'libraryId'> & { description?: string }

export const foundFile = (content: File): Found => ({ name: content.name, size: content.size, content })

export const makeChosenFile = (id: number, found: Found, description: string): ChosenFile => ({
  id,
  localId: newLocalId(),
  expiryDate: '',
  mayDownload: '0',
  ...found,
  description: found.description ?? description,
})

/** The user has chosen the same one again. */
export const isSame = (one: Found, other: Found): boolean =>
  one.libraryId === other.libraryId &&
  one.name === other.name &&
  one.size === other.size &&
  one.content?.lastModified === other.content?.lastModified
