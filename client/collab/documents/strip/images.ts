import { type AttachedDocument, isDeleted, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { documentAddress } from '../documentAddress.ts'
import { findDocuments } from '../recordDocuments.ts'
import { removeAttached } from '../removeAttached.ts'
import { openDocument } from '../viewer/openDocument.ts'
import type { DocumentEvent, DoneEvent, PluginMode, Served } from '../ZynPlugin.ts'
import { isShown } from './isShown.ts'

/** How pages are told of one picture. */
export type ImageInfo = Record<'DOC_ID' | 'FILE_TYPE' | 'FILE_NAME' | 'DOC_TYPE', string>

const describe = ({ id, type, name, documentType }: AttachedDocument): ImageInfo => ({
  DOC_ID: id,
  FILE_TYPE: type,
  FILE_NAME: name,
  DOC_TYPE: documentType,
})

/** The pictures that the server has of the plugin's record; throws what pages are told where there is no answer. */
export async function requestImages(plugin: Served): Promise<ImageInfo[]> {
  const found = await findDocuments(plugin)
  if ('message' in found) throw new Error(found.message)
  const images = found.filter((one) => !one.id.startsWith('#') && !isDeleted(one) && isShown(plugin, one, ['IMAGE']))
  return images.slice(0, plugin.settings.isSingleImage ? 1 : undefined).map(describe)
}

export interface ImageManner {
  mode?: PluginMode
  /** Hears what the user has done with the picture. */
  onImage?: (change: Partial<ImageInfo> & { ACTION: DocumentEvent['action'] }) => void
  onError?: (message: string) => void
}

/** The picture of a document for a place of the page's own; a press opens it. `image`: an element that the page has already. */
export function createImageElement(
  plugin: Served,
  { DOC_ID: id, FILE_TYPE: type, FILE_NAME: name }: Omit<ImageInfo, 'DOC_TYPE'>,
  manner: ImageManner,
  image = new Image(),
): HTMLImageElement {
  const { mode = 'VIEW', onImage, onError } = manner
  Object.assign(image, { alt: name, src: documentAddress(plugin, id, type) })
  image.setAttribute('data-doc-id', id)
  image.setAttribute('data-file-type', type)
  const shown = { ...plugin, settings: { ...plugin.settings, contentTypes: ['IMAGE' as const] } }
  const onDone = async (event: DoneEvent): Promise<void> => {
    if (event.action === 'NONE') return
    const { action, document } = event
    const gone = action === 'REPLACE' ? event.previous : action === 'DELETE' ? document : undefined
    const removal = gone && (await removeAttached(shown, gone, { replacement: action === 'REPLACE' ? document : undefined }))
    if (removal?.isGone === false) onError?.(removal.message)
    else onImage?.(action === 'DELETE' ? { ACTION: action, DOC_ID: document.id } : { ACTION: action, ...describe(document) })
  }
  const opening = { document: makeDocument({ id, name, type }), onDone: (event: DoneEvent) => void onDone(event) }
  image.addEventListener('click', (event) => {
    event.preventDefault()
    void openDocument(shown, { ...opening, mode: mode === 'EDIT' ? 'EDIT' : 'VIEW' })
  })
  return image
}

/** Opens one document of which a page knows no more than this. */
export function previewFile(plugin: Served, id: string, name: string, documentType: string, canSwipe: boolean): Promise<void> {
  const ending = getFileExtension(name)
  const type = contentTypeOf(plugin.edition, ending) ? ending : documentType
  const shown = { ...plugin, settings: { ...plugin.settings, canSwipe }, isOffline: false }
  return openDocument(shown, { document: makeDocument({ id, name, type }), mode: 'VIEW' })
}
