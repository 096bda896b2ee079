import { type AttachedDocument, isDeleted, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { text } from '../../texts.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { type Settings, textOf } from '../readMetadata.ts'
import { findDocuments, knownDocuments } from '../recordDocuments.ts'

/** Documents that a page names, whatever record they belong to; of some it knows no more than the type. */
const contentsOf = ({ contents }: Settings): AttachedDocument[] =>
  contents.map(({ ID, NAME, TYPE, PAGE_INFO }) => {
    const [id, name] = [textOf(ID), textOf(NAME)]
    const type = textOf(TYPE) || getFileExtension(name)
    return makeDocument({ id, name: name || `${id}.${type}`, type, pages: textOf(PAGE_INFO) })
  })

/**
 * What its user can turn to in the viewer. `take` hears at once of what the phone knows, and again when the server has answered; then it has
 * them all. The message says why there are none.
 */
export async function findPaged(
  plugin: ContentPlugin,
  until: AbortSignal,
  take: (documents: AttachedDocument[]) => void,
): Promise<string | undefined> {
  const { edition, settings, shown } = plugin
  const isForBrowsers = (one: AttachedDocument): boolean => edition.can.turnToFiles || contentTypeOf(edition, one.type) === 'IMAGE'
  const isPaged = (one: AttachedDocument): boolean =>
    !isDeleted(one) &&
    contentTypeOf(edition, one.type) !== undefined &&
    (!settings.isHosted || one.id === shown?.document.id || isForBrowsers(one)) &&
    !(settings.isSingleImage && one.documentType.toLowerCase() === 'icon')
  // A browser shows the server's pages alone: nobody could push them aside.
  const isAlone = !settings.canSwipe || settings.isProfileImage || (settings.isHosted && shown && !shown.isImage)
  const hear = (documents: readonly AttachedDocument[]): void => {
    if (!until.aborted) take(documents.filter(isPaged).slice(0, isAlone ? Number(!shown) : undefined))
  }
  const given = settings.contents.length ? contentsOf(settings) : shown?.beside
  if (given || !settings.refId || (shown && isAlone)) {
    hear(given ?? [])
    return given?.some(isPaged) === false ? text.noPreviewInList : undefined
  }
  const known = await knownDocuments(plugin)
  if (known.length) hear(known)
  const found = await findDocuments(plugin, until)
  if (!('message' in found)) hear(found)
  else if (!known.length) {
    hear([])
    return found.message
  }
  return undefined
}
