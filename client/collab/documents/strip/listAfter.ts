import { type AttachedDocument, isDeleted } from '../../../../wire/documents/documentXml.ts'
import type { Removal } from '../removeAttached.ts'

interface Change {
  added?: AttachedDocument
  gone?: AttachedDocument
  /** What has become of the one that was to go. */
  removal?: Removal
}

/**
 * The documents of a record after one of them was added, replaced or deleted. One of the library that the record has already keeps its one place.
 * Where an old one can't be removed, its user sees it beside the new one.
 */
export function listAfter(before: readonly AttachedDocument[], { added, gone, removal }: Change): AttachedDocument[] {
  const documents = [...before]
  const isGone = removal?.isGone ?? false
  const place = documents.findIndex(({ id }) => id === gone?.id || (removal?.isGone && id === removal.id))
  const isNew = added && !documents.some((one) => one.id === added.id && one !== gone && !isDeleted(one))
  documents.splice(place < 0 ? documents.length : place + Number(!isGone), Number(isGone), ...(isNew ? [added] : []))
  return documents
}

/**
 * The same after some that were waiting on the phone may have left. `known`: what the phone knows of the record now. `sent`: those that are seen
 * here, by the ids that the server has given them.
 */
export function listAfterSending(
  before: readonly AttachedDocument[],
  known: readonly AttachedDocument[],
  isSeen: (one: AttachedDocument) => boolean,
): { documents: AttachedDocument[]; sent: readonly string[] } {
  const isIn = (list: readonly AttachedDocument[], { id }: AttachedDocument): boolean => list.some((one) => one.id === id)
  // What the server has told of them stays here: a full phone couldn't keep it.
  const listed = before.filter(({ id }) => !id.startsWith('#'))
  const others = known.filter((one) => !isIn(listed, one))
  const left = before.filter((one) => !listed.includes(one) && isSeen(one) && !isIn(others, one))
  const sent = others.filter((one) => !isIn(before, one) && left.some(({ name }) => name === one.name))
  return {
    documents: [...listed, ...others.map((one) => before.find(({ id }) => id === one.id) ?? one)],
    sent: sent.map(({ id }) => id),
  }
}
