import { debug, errorText } from '../../../kit/log.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import type { OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

/** Copies for page scripts. They are written from the records, since the web view may lose what was last written to the key-value store. */
export function writeBookkeeping(records: readonly OfflineAttachmentRecord[]): void {
  const inOrder = [...records].sort((one, other) => one.timestamp - other.timestamp)
  const objects = {
    LAST_USED_DATA: Object.fromEntries(inOrder.map(({ local_id, last_used }) => [local_id, last_used])),
    LOCAL_ID_DATA: { LOCAL_ID: inOrder.map(({ local_id }) => local_id) },
    LOCALID_DOC_ID_MAP: Object.fromEntries(inOrder.flatMap(({ local_id, doc_id }) => (doc_id ? [[doc_id, local_id]] : []))),
  }
  for (const [key, value] of Object.entries(objects)) keyValueStore.set(key, JSON.stringify(value), (error) => debug(errorText(error)))
}
