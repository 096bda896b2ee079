import type { DocumentOptions } from '../../../wire/documents/addDocument.ts'
import type { FileRecord } from '../../core/storage/ZynStorageIndexedDB.ts'

/** A cached file that waits for its upload. */
export interface OfflineAttachmentRecord extends FileRecord {
  /** Bare bytes where the web view can't keep a file. */
  content?: Blob | ArrayBuffer
  file_name: string
  obj_name: string
  ref_ser: string
  /** The key of the booked record; empty until there is one. */
  ref_id: string
  doc_type: string
  file_type: string
  source_type: 'L'
  timestamp: number
  /** "1" once the file has reached the server. */
  sync_status: '0' | '1'
  /** It has left the phone, and nobody has heard what has become of it: the server may have it. */
  is_sent?: boolean
  /** Ids of what its record had under the same name before it left, as photos mostly have; nothing where nobody knows. */
  older?: string
  /** Why the server doesn't take the file; empty when it gave no reason. */
  refusal?: string
  doc_id: string
  /** What its user has said of it. */
  description?: string
  options?: DocumentOptions
  last_used: number
}

/** Where cached files lie: the indexed store, or the files of the phone. The document plugins use the same two. */
export interface FileCache {
  readonly name: 'ZynIDBCache' | 'ZynFileSystemCache'
  add(record: OfflineAttachmentRecord): Promise<void>
  read(localId: string): Promise<OfflineAttachmentRecord | undefined>
  /** The records of all cached files. */
  readAll(): Promise<OfflineAttachmentRecord[]>
  update(record: OfflineAttachmentRecord): Promise<void>
  remove(localId: string): Promise<void>
  /** The content of a record's file, from wherever it lies. */
  contentOf(record: OfflineAttachmentRecord): Promise<Blob>
}
