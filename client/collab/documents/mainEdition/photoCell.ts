import { writeDate } from '../../../../kit/texts/dates.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { session } from '../../../core/session.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import type { OpenRecord } from '../../../fields/FieldContext.ts'
import type { FieldEntry } from '../../../fields/FieldEntry.ts'
import type { FieldKind } from '../../../fields/FieldKind.ts'
import { ObjDetails } from '../../../objects/details/ObjDetails.ts'
import { addPhoto, attachCachingIds } from '../../../offline/files/entryFiles.ts'
import { idOf } from '../../../offline/queue/queue.ts'
import { text } from '../../texts.ts'
import type { Edition } from '../Edition.ts'
import { findDocuments } from '../recordDocuments.ts'
import { AttachmentsPlugin } from '../strip/AttachmentsPlugin.ts'
import type { Served } from '../ZynPlugin.ts'
import { mainEdition } from './mainEdition.ts'
import { waitingDocuments } from './waitingDocuments.ts'

interface Cell {
  /** The names of the photos that it shows. */
  value: string
  isLocked: boolean
  element: HTMLElement
}
const cells = new WeakMap<FieldEntry, Cell>()

/** Photos that go with their record. The value of the field is their names. */
export const photoCell: FieldKind = {
  name: 'photo',
  fits: ({ format }) => format === '[photo]',
  // Its name says nothing to anybody.
  words: () => '',
  draw(_, state, entry) {
    const { record } = entry.context
    // A page of the server sends photos at once, so the record has to be there.
    const isLocked = entry.isLocked(state) || !record || (session.hostedMode && !record.keys)
    const known = cells.get(entry)
    if (known?.value === state.value && known.isLocked === isLocked) return known.element
    const element = record ? showPhotos(entry, record, isLocked) : document.createElement('div')
    cells.set(entry, { value: state.value, isLocked, element })
    return element
  },
}

function showPhotos(entry: FieldEntry, record: OpenRecord, isLocked: boolean): HTMLElement {
  const { object, keys } = record
  const plugin = new AttachmentsPlugin(editionFor(record, entry.field.name))
  plugin.init({
    ...{ OBJ_NAME: object, REF_SERIES: ObjDetails.getObjDetails(object).object.refSeries, REF_ID: keys.split(':')[0] },
    ...{ HOST_URL: session.server.hostUrl, IS_HOSTED_MODE: session.hostedMode, USER_ID: session.user.userID },
    ...{ LAYOUT: 'THUMBNAIL', MAX_WIDTH: '150px', MULTIPLE_FILE_SELECTION: false, CONTENT_TYPE: ['IMAGE'] },
  })
  plugin.setOffline(!session.hostedMode)
  plugin.find = () => findPhotos(plugin, entry.value, record)
  plugin.setDoneHandler(() => {
    const value = plugin.documents.map(({ name }) => name).join(',')
    cells.set(entry, { ...cells.get(entry)!, value })
    entry.choose(value)
  })
  entry.context.until.addEventListener('abort', () => plugin.dispose(), { once: true })
  // Whoever is led to the field, because it has to be filled, finds it by its id.
  return Object.assign(isLocked ? plugin.getViewUI() : plugin.getAddUI(), { id: entry.field.id, tabIndex: -1 })
}

/** What is added waits with the record, whether that has a key or not. What is taken out stays until the record is sent: who cancels has it again. */
function editionFor({ object, editorId }: OpenRecord, column: string): Edition {
  const keep: typeof waitingDocuments.keep = async (content, document) => {
    // Cameras give all their pictures the same name.
    const name = `${column}-${writeDate(new Date(), 'yyyyMMdd-HHmmssSSS')}.${document.type.toLowerCase()}`
    const kept = await waitingDocuments.keep(content, { ...document, name, refId: '' })
    const localId = kept.id.slice(1)
    if (!addPhoto(idOf(object, editorId), localId, kept.name)) {
      await ContentCache.remove([localId])
      throw new Error(text.noRoom)
    }
    return kept
  }
  return { ...mainEdition, waiting: { ...waitingDocuments, keep, remove: async () => true } }
}

/** The photos of a field lie on the phone that took them, until the server has them with the record. */
async function findPhotos(plugin: Served, value: string, { object, editorId, keys }: OpenRecord): Promise<AttachedDocument[]> {
  if (!value) return []
  const here = (await ContentCache.recordsOf(attachCachingIds(idOf(object, editorId)))).map(
    ({ local_id, file_name, file_type, description }) =>
      makeDocument({ id: `#${local_id}`, name: file_name, type: file_type, description }),
  )
  const isMeant = ({ name }: AttachedDocument): boolean => value.split(',').includes(name)
  const found = here.filter(isMeant)
  const there = found.length || !keys ? [] : await findDocuments(plugin)
  const photos = [...found, ...('message' in there ? [] : there.filter(isMeant))]
  // One that can't be had now still has its name.
  return photos.length ? photos : [makeDocument({ id: value, name: value, type: getFileExtension(value) })]
}
