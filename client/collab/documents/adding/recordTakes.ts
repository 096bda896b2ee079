import type { DocumentType } from '../../../../wire/documents/documentTypes.ts'
import { type AttachedDocument, isDeleted } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import { type ContentType, contentTypeOf, findContentType } from '../contentTypes.ts'
import { findDocumentTypes, findFileLimits, type TakenDocuments } from '../documentTypes.ts'
import { freePlaces, type Limit } from '../freePlaces.ts'
import { lastKnown } from '../recordDocuments.ts'
import { ownerOf, type Served } from '../ZynPlugin.ts'

/** Of the metadata, where the record has no types of its own. */
const onlyType = ({ settings }: Served, given: Partial<DocumentType> = {}): DocumentType => ({
  docType: settings.documentType,
  minAttachmentRequired: 0,
  maxAttachmentAllowed: settings.maxAllowed,
  attached: settings.attached,
  contentType: settings.contentTypes,
  ...given,
})

const profileImage = { docType: 'Profile image', maxAttachmentAllowed: 1, attached: 0, contentType: ['IMAGE'] }

/**
 * Which documents can be added: of at least one type, or in the place of `replaced`. What waits on this phone for the record counts, too, and
 * without a network all documents that the phone knows of.
 */
export async function recordTakes(plugin: Served, replaced?: AttachedDocument): Promise<TakenDocuments> {
  const { edition, settings } = plugin
  const { isProfileImage, pluginMode, linkOption } = settings
  // The library takes what its page says.
  const isAsked = pluginMode === 'AUTO' && linkOption.toUpperCase() !== 'DOC_CONTENT' && !isProfileImage
  const taken: TakenDocuments = isAsked
    ? await findDocumentTypes(plugin, text.gettingData)
    : { kind: 'types', types: [], limits: await findFileLimits(plugin, text.gettingData) }
  if (taken.kind === 'refused') return taken
  if (!taken.types.length) {
    const about = replaced && { docType: replaced.documentType }
    return { ...taken, types: [onlyType(plugin, isProfileImage ? profileImage : about)] }
  }
  const waiting = (await edition.waiting?.of(ownerOf(plugin))) ?? []
  const known = taken.isOld && settings.refId ? await lastKnown(plugin) : undefined
  const count = (documents: readonly AttachedDocument[], { docType }: DocumentType): number =>
    documents.filter((one) => one.documentType === docType && !isDeleted(one)).length
  const types = taken.types.map((type) => ({ ...type, attached: (known ? count(known, type) : type.attached) + count(waiting, type) }))
  if (!replaced) return { ...taken, types }
  const { documentType: docType, type } = replaced
  // A type that the record doesn't know any more takes what it has.
  const kinds = [contentTypeOf(edition, type) ?? 'ANY_TYPE', ...contentTypesOf(plugin, onlyType(plugin))]
  return { ...taken, types: [types.find((one) => one.docType === docType) ?? onlyType(plugin, { docType, contentType: kinds })] }
}

/** By their names, also where this edition can't add them. */
export const namedTypes = ({ contentType }: DocumentType): ContentType[] => contentType.flatMap((name) => findContentType(name) ?? [])

/** The kinds of content that a type takes; none where this edition can add none of them. */
export function contentTypesOf({ edition, settings }: Served, type: DocumentType): ContentType[] {
  const named = namedTypes(type)
  if (named.length) return named.filter((type) => edition.contentTypes.includes(type))
  return settings.contentTypes.length ? settings.contentTypes : ['IMAGE', 'PDF']
}

/** How many documents of a type can still be added, where the record has got `added` more than its settings know. */
export function placesFor({ settings }: Served, type: DocumentType, added = 0, isReplacing = false): Limit & { free: number } {
  const limits = [
    { most: type.maxAttachmentAllowed, attached: type.attached },
    { most: settings.maxAllowed, attached: settings.attached + added },
  ]
  return freePlaces(limits, isReplacing)
}
