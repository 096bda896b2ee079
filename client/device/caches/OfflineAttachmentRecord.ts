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
  /** "1" once it has reached the server. */
  sync_status: '0' | '1'
  /** What the server had against it, perhaps without a word. */
  refusal?: string
  doc_id: string
  last_used: number
}

/** Where cached files lie: the indexed store, or the files of the phone. The document plugins use the same two. */
export interface FileCache {
  readonly name: 'ZynIDBCache' | 'ZynFileSystemCache'
  add(record: OfflineAttachmentRecord): Promise<void>
  read(localId: string): Promise<OfflineAttachmentRecord | undefined>
  /** All that lie there. */
  readAll(): Promise<OfflineAttachmentRecord[]>
  update(record: OfflineAttachmentRecord): Promise<void>
  remove(localId: string): Promise<void>
  /** Its content, from wherever it lies. */
  contentOf(record: OfflineAttachmentRecord): Promise<Blob>
}
