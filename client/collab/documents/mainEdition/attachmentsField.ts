import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import type { OpenRecord } from '../../../fields/FieldContext.ts'
import type { FieldEntry } from '../../../fields/FieldEntry.ts'
import type { FieldKind } from '../../../fields/FieldKind.ts'
import { addAttachCachingId, takeBackFile } from '../../../offline/files/entryFiles.ts'
import { idOf } from '../../../offline/queue/queue.ts'
import { AttachmentsPlugin } from '../strip/AttachmentsPlugin.ts'
import { editionFor, ownerOf, waitingFor } from './entryDocuments.ts'
import { mainEdition } from './mainEdition.ts'
import { isPhotoOfField, takesPhotos } from './photoCell.ts'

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

function showDocuments(entry: FieldEntry, record: OpenRecord, isLocked: boolean): HTMLElement {
  const id = idOf(record.object, record.editorId)
  // A new record has no key yet: its documents wait here, and go with it. They count, too, where it takes only so many.
  const find = async (): Promise<AttachedDocument[]> => (await waitingFor(id)).filter(({ name }) => !isPhotoOfField(name))
  const edition = record.keys ? mainEdition : editionFor((localId) => addAttachCachingId(id, localId), undefined, find)
  const plugin = new AttachmentsPlugin(edition)
  plugin.init({ ...ownerOf(record), LAYOUT: 'THUMBNAIL', PLUGIN_MODE: 'AUTO', CONTENT_TYPE: ['IMAGE', 'PDF'] })
  if (!record.keys) {
    plugin.setOffline(true)
    // Whoever goes back is asked before he loses them.
    plugin.setDoneHandler(() => entry.context.model.type(entry.field.id, entry.value))
    plugin.place = {
      find,
      async remove(document) {
        await takeBackFile(id, document.id.slice(1))
        return { isGone: true }
      },
    }
  }
  entry.context.until.addEventListener('abort', () => plugin.dispose(), { once: true })
  return Object.assign(isLocked ? plugin.getViewUI() : plugin.getEditUI(), { id: entry.field.id, tabIndex: -1 })
}
