import { writeDate } from '../../../../kit/texts/dates.ts'
import { readList } from '../../../../kit/texts/lists.ts'
import { within } from '../../../../kit/within.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { session } from '../../../core/session.ts'
import type { OpenRecord } from '../../../fields/FieldContext.ts'
import type { FieldEntry } from '../../../fields/FieldEntry.ts'
import type { FieldKind } from '../../../fields/FieldKind.ts'
import { readFieldKey } from '../../../objects/record/fieldKey.ts'
import { addPhoto, attachCachingIds, takeOutPhoto } from '../../../offline/files/entryFiles.ts'
import { idOf } from '../../../offline/queue/queue.ts'
import type { Edition } from '../Edition.ts'
import { findDocuments, knownDocuments } from '../recordDocuments.ts'
import { type Removal, removeAttached } from '../removeAttached.ts'
import { AttachmentsPlugin } from '../strip/AttachmentsPlugin.ts'
import type { Served } from '../ZynPlugin.ts'
import { editionFor, ownerOf, waitingFor } from './entryDocuments.ts'
import { mainEdition } from './mainEdition.ts'

/** Cameras give all their pictures the same name, so each gets one by its field and moment. */
const nameOf = (column: string, type: string): string => `${column}-${writeDate(new Date(), 'yyyyMMdd-HHmmssSSS')}.${type.toLowerCase()}`
export const isPhotoOfField = (name: string): boolean => /-\d{8}-\d{9}\.\w+$/.test(name)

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
  // The name of a photo says nothing to anybody.
  words: () => '',
  draw(_, state, entry) {
    const { record } = entry.context
    const isLocked = entry.isLocked(state) || !takesPhotos(record)
    const known = cells.get(entry)
    if (known?.value === state.value && known.isLocked === isLocked) return known.element
    const element = record ? showPhotos(entry, record, isLocked) : document.createElement('div')
    cells.set(entry, { value: state.value, isLocked, element })
    return element
  },
}

/** A page of the server sends photos at once, so the record has to be there. */
export const takesPhotos = (record?: OpenRecord): boolean => Boolean(record && (!session.hostedMode || record.keys))

function showPhotos(entry: FieldEntry, record: OpenRecord, isLocked: boolean): HTMLElement {
  const plugin = photosOf(entry, record, (value) => cells.set(entry, { ...cells.get(entry)!, value }))
  const photos = isLocked ? plugin.getViewUI() : plugin.getAddUI()
  photos.id = `attachmentPlugin_${record.object}_${readFieldKey(entry.field.id).form}`
  // Whoever is led to the field, because it has to be filled, finds it by its id.
  const element = Object.assign(document.createElement('div'), { id: entry.field.id, tabIndex: -1 })
  element.append(photos)
  return element
}

/** The photos of one field. What its user does to them becomes its value; `changing` hears of it before. */
export function photosOf(entry: FieldEntry, record: OpenRecord, changing?: (value: string) => void): AttachmentsPlugin {
  const id = idOf(record.object, record.editorId)
  // What is added waits with the record, whether that has a key or not.
  const edition = editionFor(
    (localId, name) => addPhoto(id, localId, name),
    (type) => nameOf(entry.field.name, type),
  )
  const plugin = new AttachmentsPlugin(edition)
  plugin.init({
    ...ownerOf(record),
    LAYOUT: 'THUMBNAIL',
    MAX_WIDTH: '100%',
    MULTIPLE_FILE_SELECTION: false,
    CONTENT_TYPE: ['IMAGE'],
  })
  plugin.setOffline(!session.hostedMode)
  plugin.place = { find: () => findPhotos(plugin, entry.value, id), remove: (document) => takeOut(plugin, id, document) }
  plugin.setDoneHandler(() => {
    const value = plugin.documents.map(({ name }) => name).join(',')
    changing?.(value)
    entry.choose(value)
  })
  entry.context.until.addEventListener('abort', () => plugin.dispose(), { once: true })
  return plugin
}

/** What is taken out stays until the record is sent, or booked: who cancels has it again. */
async function takeOut(plugin: Served, entry: string, document: AttachedDocument): Promise<Removal> {
  const { id, name } = document
  const quiet: Edition = {
    ...mainEdition,
    ask: (exchange, args, manner) => mainEdition.ask(exchange, args, { ...manner, busy: false }),
    change: (exchange, args, manner) => mainEdition.change(exchange, args, { ...manner, busy: false }),
  }
  const served: Served = { ...plugin, settings: plugin.settings, edition: quiet }
  const remove = async (): Promise<void> => {
    // Without a network nobody knows which of the record's documents it is.
    const known = id === name ? (await findPhotos(served, name, entry))[0]! : document
    if (known.id !== name) await removeAttached(served, known)
  }
  // One that was taken for this entry goes with it only where it still stands in a field; an earlier one may still be waiting here.
  const isNew = attachCachingIds(entry).includes(id.replace('#', ''))
  if (!isNew) takeOutPhoto(entry, name, remove)
  return { isGone: true }
}

/** A silent server must not keep anybody from the field for longer. In milliseconds. */
const patience = 10_000

/** The photos of a field lie on the phone that took them, until the server has them with the record. One that can't be had now still has its name. */
async function findPhotos(plugin: Served, value: string, entry: string): Promise<AttachedDocument[]> {
  const names = [...new Set(readList(value))]
  const waiting = await waitingFor(entry)
  const isMissing = (known: readonly AttachedDocument[]): boolean => names.some((name) => !known.some((one) => one.name === name))
  let known = waiting
  if (isMissing(known)) known = [...waiting, ...(await knownDocuments(plugin))]
  if (isMissing(known) && plugin.settings.refId) {
    const found = await within(patience, findDocuments(plugin)).catch(() => [])
    if (!('message' in found)) known = [...waiting, ...found]
  }
  return names.map((name) => known.find((one) => one.name === name) ?? makeDocument({ id: name, name, type: getFileExtension(name) }))
}
