import { writeDate } from '../../kit/dates.ts'
import { addAttachCachingId } from '../device/caches/attachCachingIds.ts'
import { ContentCache } from '../device/caches/ContentCache.ts'
import { ObjDetails } from '../objects/details/ObjDetails.ts'
import type { OpenRecord } from './FieldContext.ts'

/** Cameras give all their pictures the same name. */
const nameFor = (column: string, { name, type }: File): string => {
  const [, ending = type.split('/')[1] ?? 'jpg'] = /\.(\w+)$/.exec(name) ?? []
  return `${column}-${writeDate(new Date(), 'yyyyMMdd-HHmmssSSS')}.${ending.toLowerCase()}`
}

/** The ids of photos on the phone, by the name under which their field has them, while the page lives. */
export const takenPhotos = new Map<string, string>()

/** Keeps a photo on the device, to go with the record. Gives back the photo's name; throws when there is no room. */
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
  takenPhotos.set(file_name, localId)
  return file_name
}
