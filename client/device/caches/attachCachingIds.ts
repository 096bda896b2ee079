import { debug } from '../../../kit/log.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readList } from '../../../kit/texts/lists.ts'

const keyOf = (object: string, editorId: string): string => `${object}${editorId}_ATTACH_CACHING_IDS`

/** Ids of the cached files that go with what is being entered, whoever has added them. */
export const attachCachingIds = (object: string, editorId: string): string[] => readList(keyValueStore.get(keyOf(object, editorId)))

/** Notes the id of a cached file. False when the device couldn't keep the note: the file would never be sent. */
export function addAttachCachingId(object: string, editorId: string, id: string | null): boolean {
  if (!id) return true
  if (!keyValueStore.lasting) debug('storage not supported')
  const ids = new Set([...attachCachingIds(object, editorId), id])
  return keyValueStore.set(keyOf(object, editorId), [...ids].join(', '))
}

export const removeAttachCachingId = (object: string, editorId: string, id: string): boolean =>
  keyValueStore.set(
    keyOf(object, editorId),
    attachCachingIds(object, editorId)
      .filter((one) => one !== id)
      .join(', '),
  )
