import { logged } from '../../../kit/log.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import type { KeptPictures } from './Edition.ts'

/** Files of some phones bear it as their name. */
const localId = (id: string): string => `shown_${encodeURIComponent(id)}`

/** Pictures of the server lie among the files that wait for their upload, as if they had gone there from this phone. */
export const keptPictures: KeptPictures = {
  find: async (id) => logged('keptPictures', 'find', () => ContentCache.find([localId(id)], id)),
  async keep(id, picture, kind) {
    const record = { content: picture, file_name: id, obj_name: '', file_type: 'png', doc_type: kind, doc_id: id }
    await logged('keptPictures', 'keep', () => ContentCache.addCopy(localId(id), record))
  },
}
