import { endingWith } from '../../../kit/endingWith.ts'
import { debug } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { withoutDeleted } from '../../../wire/records/detailFilters.ts'
import { hear } from '../../core/news.ts'
import { makeRoom } from '../../core/storage/makeRoom.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { filesKey } from '../queue/rawLists.ts'

/** Under these names fields have the photos that were taken in this page. */
const takenPhotos = new Set<string>()

/**
 * Photos of a booked record that its user has taken out of a field: by their names, what deletes them at the server. Until the record is
 * booked again they stay there, for whoever cancels has them back.
 */
const takenOut = new Map<string, Map<string, () => Promise<unknown>>>()

/** Undefined: nobody has noted anything, not even that there are none. */
export function notedFiles(entry: string): string[] | undefined {
  const noted = keyValueStore.get(filesKey(entry))
  return noted === null ? undefined : [...new Set(readList(noted))]
}

/** The ids of the files that the open entry has on this phone. */
export const attachCachingIds = (entry: string): string[] => notedFiles(entry) ?? []

const note = (entry: string, files: readonly string[]): boolean => keyValueStore.set(filesKey(entry), files.join(', '))

/** False when the device couldn't keep the note: the file would never be sent. */
export async function addAttachCachingId(entry: string, file: string | null): Promise<boolean> {
  if (!file) return true
  if (!keyValueStore.lasting) debug('storage not supported')
  const add = (): boolean => note(entry, [...new Set([...attachCachingIds(entry), file])])
  if (add() || ((await ZynStorage.dropCopies()) && add())) return true
  while (await makeRoom()) if (add()) return true
  return false
}

/** Adds a photo that goes only if its name still stands in a field when the entry is sent. */
export async function addPhoto(entry: string, file: string, name: string): Promise<boolean> {
  const isNoted = await addAttachCachingId(entry, file)
  if (isNoted) takenPhotos.add(name)
  return isNoted
}

export const removeAttachCachingId = (entry: string, file: string): boolean =>
  note(
    entry,
    attachCachingIds(entry).filter((one) => one !== file),
  )

/** Its user takes a file back before the entry is sent. An older state that waits on this phone still has it. */
export async function takeBackFile(entry: string, file: string): Promise<void> {
  removeAttachCachingId(entry, file)
  if (!storedFiles(entry).includes(file)) await ContentCache.remove([file])
}

/** Of an older state of the entry, which waits on this phone until the entry is finished anew. */
const storedFiles = (entry: string): readonly string[] => offlineStore.find(entry)?.attachments ?? []

/** A stored entry is opened: its fields look for its files here. */
export const noteStoredFiles = (entry: string): boolean => note(entry, storedFiles(entry))

export const forgetNote = (entry: string): void => keyValueStore.remove(filesKey(entry))

/**
 * Before an entry is sent: a photo that is in none of its fields was replaced, or its row was given up. Not sooner, for a row that is
 * cancelled has its photo from before again.
 */
export async function dropLostPhotos(entry: string, details: string): Promise<void> {
  const [files, stored] = [await ContentCache.recordsOf(attachCachingIds(entry)), storedFiles(entry)]
  // Those of an entry that waits on this phone may have been taken days ago.
  const before = offlineStore.find(entry)?.finish.details ?? ''
  const rows = withoutDeleted(details)
  const isLost = (name: string): boolean => !rows.includes(name) && (takenPhotos.has(name) || before.includes(name))
  const lost = files.flatMap(({ local_id, file_name }) => (isLost(file_name) ? local_id : []))
  for (const file of lost) removeAttachCachingId(entry, file)
  await ContentCache.remove(lost.filter((file) => !stored.includes(file)))
}

export const takeOutPhoto = (entry: string, name: string, remove: () => Promise<unknown>): void =>
  void takenOut.set(entry, (takenOut.get(entry) ?? new Map()).set(name, remove))

const signedIn = ofUser(
  () => new AbortController(),
  (over) => over.abort(),
)

/** Ends once the server has all of these files. False: their user has left before. */
const haveArrived = (files: readonly string[]): Promise<boolean> =>
  new Promise((done) => {
    const wait = endingWith(signedIn().signal)
    wait.signal.addEventListener('abort', () => done(false))
    const look = async (): Promise<void> => {
      const arrived = (await ContentCache.recordsOf(files)).filter(({ sync_status }) => sync_status === '1')
      if (wait.signal.aborted || arrived.length < files.length) return
      done(true)
      wait.abort()
    }
    hear('sending changed', () => void look(), wait.signal)
    void look()
  })

/**
 * The server has booked the entry. Its new photos may have come in the place of those that were taken out, so they have to arrive first. What
 * can't be deleted then stays among the documents of the record.
 */
export async function removeTakenOut(entry: string, details: string): Promise<void> {
  const photos = takenOut.get(entry)
  takenOut.delete(entry)
  if (!photos || !(await haveArrived([...new Set([...attachCachingIds(entry), ...storedFiles(entry)])]))) return
  for (const [name, remove] of photos) if (!details.includes(name)) await remove()
}

/** The user gives up what he has entered, and its files go, too. An older state that waits on this phone is sent as it was. */
export async function dropAttachments(entry: string): Promise<void> {
  if (!offlineStore.find(entry)) takenOut.delete(entry)
  const stored = storedFiles(entry)
  const dropped = attachCachingIds(entry).filter((file) => !stored.includes(file))
  for (const file of dropped) removeAttachCachingId(entry, file)
  await ContentCache.remove(dropped)
}

/** The entry is booked: `keep` says whether somebody looks after its files from now on. If not, they are deleted. */
export async function handOver(entry: string, keep: (files: string[]) => Promise<boolean>): Promise<boolean> {
  const files = attachCachingIds(entry)
  if (!files.length) return false
  const isKept = await keep(files)
  forgetNote(entry)
  if (!isKept) await ContentCache.remove(files)
  return isKept
}
