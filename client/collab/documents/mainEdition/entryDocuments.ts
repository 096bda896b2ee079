import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { session } from '../../../core/session.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import type { OpenRecord } from '../../../fields/FieldContext.ts'
import { ObjDetails } from '../../../objects/details/ObjDetails.ts'
import { attachCachingIds } from '../../../offline/files/entryFiles.ts'
import { text } from '../../texts.ts'
import type { Edition } from '../Edition.ts'
import { mainEdition } from './mainEdition.ts'
import { describeWaiting, waitingDocuments } from './waitingDocuments.ts'

/** Whose documents a field of an open record shows, as plugins are told. */
export const ownerOf = ({ object, keys }: OpenRecord) => ({
  OBJ_NAME: object,
  REF_SERIES: ObjDetails.getObjDetails(object).object.refSeries,
  REF_ID: keys.split(':')[0],
  HOST_URL: session.server.hostUrl,
  IS_HOSTED_MODE: session.hostedMode,
  USER_ID: session.user.userID,
})

/** What has been added to an entry, and waits here until the record is sent. */
export const waitingFor = async (entry: string): Promise<AttachedDocument[]> =>
  (await ContentCache.recordsOf(attachCachingIds(entry))).map((one) => describeWaiting(one, `#${one.local_id}`))

/**
 * For documents that wait with an entry and go with its record. `note` says whether there was room to note to which entry one belongs; `of`
 * finds what waits where the record has no key yet.
 */
export function editionFor(
  note: (localId: string, name: string) => Promise<boolean>,
  nameFor?: Edition['nameFor'],
  of = waitingDocuments.of,
): Edition {
  const keep: typeof waitingDocuments.keep = async (content, document) => {
    const kept = await waitingDocuments.keep(content, { ...document, refId: '' })
    const localId = kept.id.slice(1)
    if (await note(localId, kept.name)) return kept
    await ContentCache.remove([localId])
    throw new Error(text.noRoom)
  }
  return { ...mainEdition, nameFor, waiting: { ...waitingDocuments, of, keep, goesWithEntry: true } }
}
