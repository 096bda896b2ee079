import type { OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

export type NewFile = Pick<OfflineAttachmentRecord, 'file_name' | 'obj_name' | 'file_type'> & {
  content: Blob
} & Partial<OfflineAttachmentRecord>

/** The one way to files that wait on this phone. */
export const ContentCache = {
  /** Answers with its local id; throws when the device can't keep it. */
  addFileRecord(_file: NewFile): Promise<string> {
    throw new Error('addFileRecord is not there yet')
  },
  /** The record that these files belong to has been booked under this key. */
  refer(_localIds: readonly string[], _key: string): Promise<void> {
    throw new Error('refer is not there yet')
  },
  remove(_localIds: readonly string[]): Promise<void> {
    throw new Error('remove is not there yet')
  },
  /**
   * Uploads these files one after another and marks each that has arrived; none goes twice. Answers with the ids that needn't wait
   * any longer: those that are through, and those that are no more.
   */
  sync(_localIds: readonly string[], _until?: AbortSignal): Promise<string[]> {
    throw new Error('sync is not there yet')
  },
}
