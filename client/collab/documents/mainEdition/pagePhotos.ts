import { findEntry, isOpen } from '../../../fields/enterField.ts'
import { text } from '../../texts.ts'
import type { AttachmentsPlugin } from '../strip/AttachmentsPlugin.ts'
import { openDocument } from '../viewer/openDocument.ts'
import { mainEdition } from './mainEdition.ts'
import { photosOf, takesPhotos } from './photoCell.ts'

/** Of a field of the open record for which its page has buttons of its own. */
function findPhotos(id: string): { plugin: AttachmentsPlugin; isLocked: boolean; until: AbortSignal } | undefined {
  const entry = findEntry(id)
  const { record, until } = entry?.context ?? {}
  if (!entry || !record || !until) return undefined
  const plugin = photosOf(entry, record)
  const isLocked = !isOpen(entry) || !takesPhotos(record)
  // Nobody sees it: the page shows the field.
  if (isLocked) plugin.getViewUI()
  else plugin.getAddUI()
  return { plugin, isLocked, until }
}

/** Takes a photo for a field. It goes with the record, as those of a photo field do. */
export async function captureImg(id: string): Promise<void> {
  const photos = findPhotos(id)
  if (photos?.isLocked) await mainEdition.say(text.noPhotoNow)
  else await photos?.plugin.add()
}

/** Pages let their users send a photo once it was taken. That happens with the record, so there is only one to take, or nothing to do. */
export async function uploadImg(id: string): Promise<void> {
  if (findEntry(id)?.value) await mainEdition.say(text.photoGoesAlong)
  else await captureImg(id)
}

/** Shows the photos of a field, from the last one on. */
export async function viewCapturedImg(id: string): Promise<void> {
  const { plugin, until } = findPhotos(id) ?? {}
  const beside = (await plugin?.find()) ?? []
  const document = beside.at(-1)
  if (plugin && document) await openDocument(plugin, { document, mode: 'VIEW', beside, until })
  else await mainEdition.say(text.noDocuments)
}
