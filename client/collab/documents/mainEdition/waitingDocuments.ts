/*
 * Serves the strip with documents from the phone's ContentCache: those that still wait, those that
 * have arrived, and the way to take one back. A waiting document goes by its local id with "#"
 * before it, an arrived one by the id that the server gave it. Look-ups by record all pass through
 * addedTo, which first gives waiting files the key of their record.
 */
import { logged } from '../../../../kit/log.ts'
import { unlessEnded } from '../../../../kit/within.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import type { DocumentOwner } from '../../../../wire/documents/recordDocuments.ts'
import { hear } from '../../../core/news.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import type { OfflineAttachmentRecord } from '../../../device/caches/OfflineAttachmentRecord.ts'
import { referAttachments } from '../../../offline/queue/attachments.ts'
import { forgetAttachments } from '../../../offline/sending/syncAttachment.ts'
import type { TakenBack, WaitingDocuments } from '../Edition.ts'
import { keepDocument } from './keepDocument.ts'

/**
 * "#17" becomes "17"; an id without the sign stays as it is.
 */
const localId = (id: string): string => id.replace(/^#/, '')
const recordOf = async (id: string): Promise<OfflineAttachmentRecord | undefined> => (await ContentCache.recordsOf([localId(id)]))[0]

export const describeWaiting = ({ file_name, file_type, doc_type, description }: OfflineAttachmentRecord, id: string): AttachedDocument =>
  makeDocument({ id, name: file_name, type: file_type, documentType: doc_type, description })

async function addedTo({ object, refId }: DocumentOwner): Promise<OfflineAttachmentRecord[]> {
  const find = async (): Promise<OfflineAttachmentRecord[]> => {
    // What was added to a new record has waited without its key.
    await referAttachments()
    return ContentCache.addedTo(object, refId)
  }
  // A record without a key has nothing to look up, and a search without a result counts as an
  // empty list.
  return (refId && (await logged('waitingDocuments', 'addedTo', find))) || []
}

/** Takes one back if it has never left, and says where it is if it has. */
async function settle(id: string): Promise<TakenBack> {
  if (await ContentCache.takeBack(localId(id))) {
    await forgetAttachments([localId(id)])
    return { kind: 'gone' }
  }
  // Read after takeBack has refused, so that an id which came in meanwhile is seen.
  const arrivedAs = (await recordOf(id))?.doc_id
  return arrivedAs ? { kind: 'arrived', id: arrivedAs } : { kind: 'unanswered' }
}

/** Documents that lie on this phone until they can be sent. */
export const waitingDocuments: WaitingDocuments = {
  of: async (owner) =>
    (await addedTo(owner)).filter(({ sync_status }) => sync_status === '0').map((record) => describeWaiting(record, `#${record.local_id}`)),
  // Needs the server's id as well as the status, and a use later than `time`; one at that very
  // moment is left out.
  arrivedSince: async (owner, time) =>
    (await addedTo(owner))
      .filter(({ sync_status, doc_id, last_used }) => sync_status === '1' && doc_id && last_used > time)
      .map((record) => describeWaiting(record, record.doc_id)),
  keep: keepDocument,
  async contentOf(id) {
    const record = await recordOf(id)
    return record && ContentCache.find([record.local_id], record.file_name)
  },
  async takeBack(id, until) {
    const before = await settle(id)
    if (before.kind !== 'unanswered') return before
    // Another file may be on its way before this one.
    const sent = await unlessEnded(until, ContentCache.sync([localId(id)], { until, again: true }))
    // The caller's place has ended first, so the question stays open.
    if (!sent) return before
    await forgetAttachments(sent.settled)
    // Settles once more with what is known now: it may have arrived, or can be taken back after
    // all.
    return settle(id)
  },
  async forget(owner, id) {
    // Here `id` is the server's, and each local record that bears it goes.
    const known = (await addedTo(owner)).filter(({ doc_id }) => doc_id === id)
    await ContentCache.remove(known.map(({ local_id }) => local_id))
  },
  hearSent: (listener, until) => hear('sending changed', listener, until),
}
