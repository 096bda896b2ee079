/*
 * Turns loosely typed records from pages into previews of attachments and contents. An entry point
 * builds a plugin for the given edition, fills in what the record lacks, hands the result to
 * `init` and only then asks for a picture, a file or a view. `showCachedImage` needs no plugin and
 * fills the page's own element. Work that takes time is started without waiting, so a caller hears
 * of it through callbacks or not at all.
 */
import { ContentPlugin } from '../../../client/collab/documents/ContentPlugin.ts'
import { showKept } from '../../../client/collab/documents/documentPicture.ts'
import type { Edition } from '../../../client/collab/documents/Edition.ts'
import { openForm } from '../../../client/collab/documents/openForm.ts'
import { AttachmentsPlugin } from '../../../client/collab/documents/strip/AttachmentsPlugin.ts'

/** What pages ask for in a record of their own. */
type Request = Readonly<Record<string, unknown>>

const preview = (
  edition: Edition,
  { DOCUMENT_ID, NAME, IS_HOSTED_MODE, HOST_URL, VIEW_ONLY, ENTERPRISE, AUTO_DOWNLOAD }: Request,
): void => {
  const plugin = new AttachmentsPlugin(edition)
  // The key is left out unless asked for, rather than handed over as false.
  const isViewOnly = VIEW_ONLY ? { VIEW_ONLY: true } : {}
  plugin.init({
    IS_HOSTED_MODE: Boolean(IS_HOSTED_MODE),
    HOST_URL: HOST_URL ?? '',
    ENTERPRISE,
    AUTO_DOWNLOAD: AUTO_DOWNLOAD ?? 'N',
    ...isViewOnly,
  })
  const name = String(NAME ?? '')
  // The type is what follows the last dot: "plan.v2.pdf" gives "pdf". A name without a dot is its
  // own type, as -1 + 1 slices from the start.
  if (!DOCUMENT_ID || !name) console.error('Document id or document name is empty')
  else void plugin.previewFile(String(DOCUMENT_ID), name, name.slice(name.lastIndexOf('.') + 1), false)
}

const imageKeys = [
  'OBJ_NAME',
  'REF_SERIES',
  'REF_ID',
  'DOC_TYPE',
  'HOST_URL',
  'IS_HOSTED_MODE',
  'ENABLE_SINGLE_IMAGE',
  'DOC_TYPE_ATTACH_FILTER',
  'ENTERPRISE',
]

/** Ready-made uses of the plugins. Each call has a plugin of its own: two records at once would mix. */
export const previews = (edition: Edition) => ({
  previewSingleDocument: (request: Request): void => preview(edition, request),

  requestImageArray(request: Request, onImages?: (images: HTMLImageElement[]) => void, onError?: (error: string) => void): void {
    const plugin = new AttachmentsPlugin(edition)
    // Picks the listed keys alone, so anything else in the record stays behind; a missing one
    // becomes an empty text.
    plugin.init(Object.fromEntries(imageKeys.map((key) => [key, request[key] ?? ''])))
    void plugin.requestImageArray(onImages, onError)
  },

  previewMultipleDocument({ IS_HOSTED_MODE, HOST_URL, VIEW_ONLY, CONTENTS, ENTERPRISE }: Request): void {
    const plugin = new ContentPlugin(edition)
    const isViewOnly = VIEW_ONLY ? { VIEW_ONLY: true } : {}
    plugin.init({ IS_HOSTED_MODE: Boolean(IS_HOSTED_MODE), HOST_URL: HOST_URL ?? '', CONTENTS, ENTERPRISE, ...isViewOnly })
    openForm(plugin.getViewUI())
  },

  /** Fills an element that the page has already. */
  showCachedImage: (image: HTMLImageElement, address: string, id: string, kind: string): Promise<void> =>
    showKept(edition, image, address, id, kind),
})

export type Previews = ReturnType<typeof previews>
