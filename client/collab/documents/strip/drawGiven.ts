import { getFileExtension } from '../../../core/fileTypes.ts'
import type { Edition } from '../Edition.ts'
import { AttachmentsPlugin } from './AttachmentsPlugin.ts'

/** Documents of which no more is known than this, such as those that go with a post. */
export function drawGiven(edition: Edition, documents: readonly { id: string; name: string }[], server: string): HTMLElement {
  const names = documents.map(({ name }) => name)
  const ids = documents.map(({ id }) => id)
  return new AttachmentsPlugin(edition).loadImagesInViewMode(ids, names.map(getFileExtension), server, names)
}
