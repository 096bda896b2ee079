import { makeDocument } from '../../../../wire/documents/documentXml.ts'
import { session } from '../../../core/session.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import type { OpenRecord } from '../../../fields/FieldContext.ts'
import type { FieldEntry } from '../../../fields/FieldEntry.ts'
import type { FieldKind } from '../../../fields/FieldKind.ts'
import { ObjDetails } from '../../../objects/details/ObjDetails.ts'
import { addAttachCachingId, attachCachingIds, takeBackFile } from '../../../offline/files/entryFiles.ts'
import { idOf } from '../../../offline/queue/queue.ts'
import { text } from '../../texts.ts'
import type { Edition } from '../Edition.ts'
import { AttachmentsPlugin } from '../strip/AttachmentsPlugin.ts'
import { mainEdition } from './mainEdition.ts'
import { isPhotoOfField, takesPhotos } from './photoCell.ts'
import { waitingDocuments } from './waitingDocuments.ts'

const panels = new WeakMap<FieldEntry, { isLocked: boolean; element: HTMLElement }>()

/** The documents of the record, where its form has a place for them. They are no value of the field. */
export const attachmentsField: FieldKind = {
  name: 'camera',
  fits: ({ format }) => format === '[camera]',
  words: () => '',
  draw(_, state, entry) {
    const { record } = entry.context
    const isLocked = entry.isLocked(state) || !takesPhotos(record)
    const known = panels.get(entry)
    if (known?.isLocked === isLocked) return known.element
    const element = record ? showDocuments(entry, record, isLocked) : document.createElement('div')
    panels.set(entry, { isLocked, element })
    return element
  },
}

function showDocuments(entry: FieldEntry, { object, editorId, keys }: OpenRecord, isLocked: boolean): HTMLElement {
  const id = idOf(object, editorId)
  const plugin = new AttachmentsPlugin(keys ? mainEdition : editionFor(id))
  plugin.init({
    ...{ OBJ_NAME: object, REF_SERIES: ObjDetails.getObjDetails(object).object.refSeries, REF_ID: keys.split(':')[0] },
    ...{ HOST_URL: session.server.hostUrl, IS_HOSTED_MODE: session.hostedMode, USER_ID: session.user.userID },
    ...{ LAYOUT: 'THUMBNAIL', PLUGIN_MODE: 'AUTO', CONTENT_TYPE: ['IMAGE', 'PDF'] },
  })
  if (!keys) {
    plugin.setOffline(true)
    plugin.place = {
      find: async () =>
        (await ContentCache.recordsOf(attachCachingIds(id)))
          .filter(({ file_name }) => !isPhotoOfField(file_name))
          .map(({ local_id, file_name, file_type, doc_type, description }) =>
            makeDocument({ id: `#${local_id}`, name: file_name, type: file_type, documentType: doc_type, description }),
          ),
      async remove(document) {
        await takeBackFile(id, document.id.slice(1))
        return { isGone: true }
      },
    }
  }
  entry.context.until.addEventListener('abort', () => plugin.dispose(), { once: true })
  return Object.assign(isLocked ? plugin.getViewUI() : plugin.getEditUI(), { id: entry.field.id, tabIndex: -1 })
}

/** A new record has no key yet: its documents wait here, and go with it. */
function editionFor(entry: string): Edition {
  const keep: typeof waitingDocuments.keep = async (content, document) => {
    const kept = await waitingDocuments.keep(content, { ...document, refId: '' })
    const localId = kept.id.slice(1)
    if (addAttachCachingId(entry, localId)) return kept
    await ContentCache.remove([localId])
    throw new Error(text.noRoom)
  }
  return { ...mainEdition, waiting: { ...waitingDocuments, keep } }
}
