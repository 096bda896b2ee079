import { fetchFile } from '../../../kit/requests/fetchFile.ts'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import type { AttachedDocument } from '../../../wire/documents/documentXml.ts'
import { documentAddress } from './documentAddress.ts'
import type { Edition } from './Edition.ts'
import type { Served } from './ZynPlugin.ts'

/** A content for as long as its picture needs it. */
function show(image: HTMLImageElement, content: Blob): void {
  const address = URL.createObjectURL(content)
  const done = (): void => URL.revokeObjectURL(address)
  image.addEventListener('load', done, { once: true })
  image.addEventListener('error', done, { once: true })
  image.src = address
}

/** A picture of the server's that is kept on the phone once it has been shown. What can't be fetched here may still come by its address. */
export async function showKept({ pictures }: Edition, image: HTMLImageElement, address: string, id: string, kind: string): Promise<void> {
  const kept = await pictures.find(id)
  if (kept) {
    show(image, kept)
    return
  }
  const { status, content } = await fetchFile(address)
  // A server that doesn't know its user any more says so in words.
  if (status !== 200 || !content.type.startsWith('image/')) {
    image.src = address
    return
  }
  // What can't be drawn is no picture, whatever type it came as.
  image.addEventListener('load', () => void pictures.keep(id, content, kind), { once: true })
  show(image, content)
}

/** The picture of a document, which loads when its user comes near: from the phone for what waits there, else from the server. */
export function documentPicture(plugin: Served, document: AttachedDocument, until: AbortSignal): HTMLImageElement {
  const { id, name, type, documentType, description } = document
  const image = Object.assign(new Image(), { alt: description || name })
  const address = documentAddress(plugin, id, type)
  if (!id.startsWith('#') && !plugin.settings.keepsPictures) return Object.assign(image, { loading: 'lazy', src: address })
  const near = new AbortController()
  until.addEventListener('abort', () => near.abort(), { signal: near.signal })
  const load = async (): Promise<void> => {
    near.abort()
    if (!id.startsWith('#')) return showKept(plugin.edition, image, address, id, documentType)
    const content = await plugin.edition.waiting?.contentOf(id)
    if (content) show(image, content)
    else image.dispatchEvent(new Event('error'))
  }
  whenNear(image, () => void load(), near.signal)
  return image
}
