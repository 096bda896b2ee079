import { writeDate } from '../../../kit/dates.ts'
import type { Finish } from '../../../wire/finishTransaction.ts'
import { addAttachCachingId, attachCachingIds, removeAttachCachingId } from '../../device/caches/attachCachingIds.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { ObjDetails } from '../../objects/ObjDetails.ts'
import { offlineStore } from '../../offline/offlineStore.ts'
import { idOf } from '../../offline/queue.ts'
import type { OpenRecord } from './FieldContext.ts'

/** Cameras call all their pictures the same. */
const nameFor = (column: string, { name, type }: File): string => {
  const [, ending = type.split('/')[1] ?? 'jpg'] = /\.(\w+)$/.exec(name) ?? []
  return `${column}-${writeDate(new Date(), 'yyyyMMdd-HHmmssSSS')}.${ending.toLowerCase()}`
}

/** Photos by the name under which their field has them, while the page lives. */
const taken = new Map<string, string>()

/** Keeps a photo on the device, to go with the record. Answers with its name; throws when there is no room. */
export async function takePhoto(file: File, column: string, { object, editorId }: OpenRecord): Promise<string> {
  const file_name = nameFor(column, file)
  const localId = await ContentCache.addFileRecord({
    ...{ content: file, file_name, file_type: file_name.split('.').at(-1)!, doc_type: 'IMAGE' },
    ...{ obj_name: object, ref_ser: ObjDetails.getObjDetails(object).object.refSeries },
  })
  if (!addAttachCachingId(object, editorId, localId)) {
    await ContentCache.remove([localId])
    throw new Error('There is no room for the id of a photo.')
  }
  taken.set(file_name, localId)
  return file_name
}

/**
 * Before a record is sent: a photo that is in none of its fields was replaced, or its row was given up. Not sooner, for a row that is
 * cancelled has its photo from before again.
 */
export async function dropLostPhotos({ object, editorId, details }: Pick<Finish, 'object' | 'editorId' | 'details'>): Promise<void> {
  const noted = attachCachingIds(object, editorId)
  const lost = [...taken].flatMap(([name, id]) => (noted.includes(id) && !details.includes(name) ? id : []))
  if (!lost.length) return
  for (const id of lost) removeAttachCachingId(object, editorId, id)
  // What waits on this phone keeps its photos until it has been stored anew.
  const stored = offlineStore.find(idOf(object, editorId))?.attachments ?? []
  await ContentCache.remove(lost.filter((id) => !stored.includes(id)))
}
