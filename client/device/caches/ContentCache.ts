import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { debug, logged } from '../../../kit/log.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { DatabaseError } from '../../../kit/stores/database.ts'
import { makeRoom } from '../../core/storage/makeRoom.ts'
import { getPreference } from '../../core/storage/preference.ts'
import { presentOwner } from '../../core/storage/userServers.ts'
import { besideFiles } from './besideFiles.ts'
import { writeBookkeeping } from './bookkeeping.ts'
import { newLocalId } from './newLocalId.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'
import { type Note, type UploadManner, type Uploads, uploadFiles } from './uploadFiles.ts'
import { ZynFileSystemCache } from './ZynFileSystemCache.ts'
import { ZynIDBCache } from './ZynIDBCache.ts'

type NewFile = Pick<OfflineAttachmentRecord, 'file_name' | 'obj_name' | 'file_type'> & {
  content: Blob
} & Partial<OfflineAttachmentRecord>

const mostFiles = 100

/** Where the files of a user are cached, whoever asks. A device without files of its own has the indexed store only. */
function backEnd(user: string): FileCache {
  if (!hasFileSystem()) return ZynIDBCache(user)
  return getPreference().isTableCreated === 'Yes' ? besideFiles(ZynIDBCache(user), ZynFileSystemCache(user)) : ZynFileSystemCache(user)
}

type Turn = <T>(work: (cache: FileCache) => Promise<T>, user?: string) => Promise<T>
/**
 * Does work on cached files one after another. The files are those of the user who was signed in when the work was asked for, not when its
 * turn comes.
 */
function turns(): Turn {
  const next = oneByOne()
  return (work, user = presentOwner()) => next(() => work(backEnd(user)))
}
/**
 * Changes run one after another, so that none is lost. Uploads do, too, so that no file goes twice; but they have a turn of their own, and
 * no change waits for them.
 */
const inTurn = turns()
const uploading = turns()

let isListed = (_: string): boolean => true

/**
 * `check` says whether a file stands on the list of what is to be uploaded. Such a file is not deleted: the list would count it as lost.
 */
export const spareListed = (check: (localId: string) => boolean): void => {
  isListed = check
}

/** Whether a file may be deleted: only if the server has it, too, however long nobody has looked at it. */
const isSpare = ({ sync_status, local_id }: OfflineAttachmentRecord): boolean => sync_status === '1' && !isListed(local_id)

async function deleteLeastUsedFiles(cache: FileCache): Promise<void> {
  const records = await cache.readAll()
  const uploaded = records.filter(isSpare).sort((one, other) => one.last_used - other.last_used)
  for (const { local_id } of uploaded.slice(0, Math.max(0, records.length - mostFiles))) {
    await cache.remove(local_id)
    debug(`File deleted successfully for localId[${local_id}]`)
  }
}

/** Runs after every change. If tidying fails, the change itself has been made all the same. */
const tidy = (cache: FileCache): Promise<void> | undefined =>
  logged('ContentCache', 'deleteLeastUsedFiles', async () => {
    await deleteLeastUsedFiles(cache)
    writeBookkeeping(await cache.readAll())
  })

const noteFor =
  (user: string): Note =>
  (localId, news) =>
    inTurn(async (cache) => {
      const record = await cache.read(localId)
      if (!record) return false
      // Some devices write the whole file anew with its record.
      if (Object.entries(news).some(([name, value]) => record[name] !== value))
        await cache.update({ ...record, ...news, local_id: localId })
      return true
    }, user)

/** Deletes files that the server has, too, when there is no room for one that it doesn't have yet. */
export async function letUploadedGo(user = presentOwner()): Promise<boolean> {
  const cache = backEnd(user)
  const uploaded = (await cache.readAll()).filter(isSpare)
  for (const { local_id } of uploaded) await cache.remove(local_id)
  return uploaded.length > 0
}

/** The one way to files that wait on this phone. */
export const ContentCache = {
  /** Gives back the file's local id, which may be given where the server knows the file by it already; throws when the device can't keep the file. */
  addFileRecord: (file: NewFile): Promise<string> =>
    inTurn(async (cache) => {
      const now = Date.now()
      const record: OfflineAttachmentRecord = {
        local_id: newLocalId(),
        ref_ser: '',
        ref_id: '',
        doc_type: '',
        doc_id: '',
        ...file,
        source_type: 'L',
        sync_status: '0',
        timestamp: now,
        last_used: now,
      }
      await cache.add(record).catch(async (error) => {
        if (error instanceof DatabaseError && error.step === 'open') throw error
        if (!(await makeRoom())) throw error
        await cache.add(record)
      })
      await tidy(cache)
      return record.local_id
    }),

  /** Keeps a file that the server has, too, under an id of the caller's: no run sends it, and tidying may take it. */
  addCopy: (localId: string, file: NewFile): Promise<void> =>
    inTurn(async (cache) => {
      if (await cache.read(localId)) return
      const now = Date.now()
      const copy = { source_type: 'L', sync_status: '1', timestamp: now, last_used: now } as const
      await cache.add({ ref_ser: '', ref_id: '', doc_type: '', doc_id: '', ...file, ...copy, local_id: localId })
      await tidy(cache)
    }),

  /** Files of a record that have been added on this phone, in the order in which they came, whether the server has them or not. */
  addedTo: (object: string, key: string): Promise<OfflineAttachmentRecord[]> =>
    inTurn(async (cache) => {
      const isMeant = (one: OfflineAttachmentRecord): boolean => one.obj_name === object && one.ref_id === key
      return (await cache.readAll()).filter(isMeant).sort((one, other) => one.timestamp - other.timestamp)
    }),

  /** What the server doesn't have yet, as far as this phone knows. */
  unsent: (): Promise<OfflineAttachmentRecord[]> =>
    inTurn(async (cache) => (await cache.readAll()).filter(({ sync_status }) => sync_status === '0')),

  /** The content of the file with this name, to be shown; nothing when the device doesn't have it any more. */
  find: (localIds: readonly string[], fileName: string): Promise<Blob | undefined> =>
    inTurn(async (cache) => {
      const records = await Promise.all(localIds.map(cache.read))
      const found = records.find((record) => record?.file_name === fileName)
      return found && cache.contentOf(found)
    }),

  /** The record that these files belong to has been booked under this key. Documents lie under the first of its values. */
  async refer(localIds: readonly string[], key: string): Promise<void> {
    const [note, ref_id] = [noteFor(presentOwner()), key.split(':')[0]]
    for (const localId of localIds) await note(localId, { ref_id })
  },

  /** Files go along with what they belong to: from one owner on this device to another. */
  move: (localIds: readonly string[], from: string, to: string): Promise<void> =>
    inTurn(async (cache) => {
      const files = from === to ? [] : await Promise.all(localIds.map(cache.read))
      for (const file of files) {
        if (!file) continue
        await backEnd(to).add({ ...file, content: await cache.contentOf(file) })
        // Among the files of the phone all users have one folder.
        if (await cache.read(file.local_id)) await cache.remove(file.local_id)
      }
    }, from),

  remove: (localIds: readonly string[]): Promise<void> =>
    inTurn(async (cache) => {
      for (const localId of localIds) await cache.remove(localId)
      await tidy(cache)
    }),

  /** Deletes a file that has never left this phone. False: the server may have it, or nobody has it any more. */
  takeBack: (localId: string): Promise<boolean> =>
    inTurn(async (cache) => {
      const record = await cache.read(localId)
      if (!record || record.is_sent || record.sync_status === '1') return false
      await cache.remove(localId)
      await tidy(cache)
      return true
    }),

  /**
   * Uploads these files one after another and marks each that has arrived; none goes twice. Files that can't be found are left out of the
   * result.
   */
  async sync(localIds: readonly string[], manner: UploadManner = {}): Promise<Uploads> {
    const user = presentOwner()
    const uploads = await uploadFiles((work) => uploading(work, user), localIds, noteFor(user), manner)
    await inTurn(async (cache) => tidy(cache), user)
    return uploads
  },

  /** The records of these files, without those that the user doesn't have on this device. */
  recordsOf: (localIds: readonly string[]): Promise<OfflineAttachmentRecord[]> =>
    inTurn(async (cache) => (await Promise.all(localIds.map(cache.read))).flatMap((record) => record ?? [])),
}
