import type { DocumentType } from '../../../../wire/documents/documentTypes.ts'
import { text } from '../../texts.ts'
import type { ContentType } from '../contentTypes.ts'
import { findContentType } from '../contentTypes.ts'
import { findDocumentTypes, findFileLimits, type TakenDocuments } from '../documentTypes.ts'
import { freePlaces, type Limit } from '../freePlaces.ts'
import { ownerOf, type Served } from '../ZynPlugin.ts'

/** Of the metadata, where the record has no types of its own. */
const onlyType = ({ settings }: Served, given: Partial<DocumentType> = {}): DocumentType => ({
  ...{ docType: settings.documentType, minAttachmentRequired: 0, maxAttachmentAllowed: settings.maxAllowed },
  ...{ attached: settings.attached, contentType: settings.contentTypes, ...given },
})

const profileImage = { docType: 'Profile image', maxAttachmentAllowed: 1, attached: 0, contentType: ['IMAGE'] }

/** Which documents can be added: of at least one type. What waits on this phone for the record counts, too. */
export async function recordTakes(plugin: Served): Promise<TakenDocuments> {
  const { edition, settings } = plugin
  const { isProfileImage, pluginMode, linkOption } = settings
  // The library takes what its page says.
  const isAsked = pluginMode === 'AUTO' && linkOption !== 'DOC_CONTENT' && !isProfileImage
  const taken: TakenDocuments = isAsked
    ? await findDocumentTypes(plugin, text.gettingData)
    : { kind: 'types', types: [], limits: await findFileLimits(plugin, text.gettingData) }
  if (taken.kind === 'refused') return taken
  if (!taken.types.length) return { ...taken, types: [onlyType(plugin, isProfileImage ? profileImage : {})] }
  const waiting = (settings.refId && (await edition.waiting?.of(ownerOf(plugin)))) || []
  const count = ({ docType }: DocumentType): number => waiting.filter(({ documentType }) => documentType === docType).length
  return { ...taken, types: taken.types.map((type) => ({ ...type, attached: type.attached + count(type) })) }
}

/** The kinds of content that a type takes. */
export function contentTypesOf({ edition, settings }: Served, { contentType }: DocumentType): ContentType[] {
  const known = contentType.flatMap((name) => findContentType(edition, name) ?? [])
  const given = known.length ? known : settings.contentTypes
  return given.length ? given : ['IMAGE', 'PDF']
}

/** How many documents of a type can still be added, `added` of them since the server was asked. */
export function placesFor({ settings }: Served, type: DocumentType, added = 0, isReplacing = false): Limit & { free: number } {
  const limits = [
    { most: type.maxAttachmentAllowed, attached: type.attached + added },
    { most: settings.maxAllowed, attached: settings.attached + added },
  ]
  return freePlaces(limits, isReplacing)
}
