import { holdEntry } from '../../../../kit/openEntries.ts'
import { onPage } from '../../../../kit/window.ts'
import { type UploadEntry, writeUploadStatus } from '../../../../wire/documents/uploadStatus.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import { contentTypeOf } from '../contentTypes.ts'
import type { ChosenFile } from './ChosenFile.ts'
import { type Failure, type Run, uploadDocuments } from './uploadDocuments.ts'

/** Uploads that their user can still give up, by the ids of their files. */
const running = new Map<string, AbortController>()

/** For the panel that shows them. */
export const abortUpload = (id: string): void => running.get(id)?.abort()

/** What the panel of uploads shows of a file: pictures themselves, others by their type. */
function describe({ edition }: ContentPlugin, { localId, name, size, content }: ChosenFile): UploadEntry {
  const type = getFileExtension(name)
  const isPicture = content && contentTypeOf(edition, type) === 'IMAGE'
  return {
    id: localId,
    name,
    type,
    size: (size / 1024 / 1024).toFixed(2),
    iconUrl: isPicture ? URL.createObjectURL(content) : '',
    completed: 0,
    uploadSuccessful: false,
    uploadingAborted: 0,
  }
}

/**
 * Sends files while their user goes on working: the panel of the component host shows how they fare. Gives back those that have failed. Who
 * signs out before they have left is asked, as about anything that he has entered.
 */
export async function uploadBeside(plugin: ContentPlugin, files: readonly ChosenFile[], run: Run): Promise<Failure[]> {
  const entries = new Map(files.map((file) => [file, describe(plugin, file)]))
  const tell = (file: ChosenFile, news: Partial<UploadEntry> = {}): void => {
    const entry = { ...entries.get(file)!, ...news }
    entries.set(file, entry)
    onPage<(status: string) => void>('uploadStatus')?.(writeUploadStatus(plugin.settings.object, entry))
  }
  for (const file of files) {
    running.set(file.localId, new AbortController())
    tell(file)
  }
  const left = new AbortController()
  const abort = async (): Promise<boolean> => {
    left.abort()
    return true
  }
  const release = holdEntry({ hasEntry: true, abort })
  const signalOf = ({ localId }: ChosenFile): AbortSignal | undefined => running.get(localId)?.signal
  const failures = await uploadDocuments(plugin, files, {
    ...run,
    signalOf,
    left: left.signal,
    moved: (file, percent) => signalOf(file)?.aborted || tell(file, { completed: Math.round(percent * 100) / 100 }),
    // Given up too late: the server has it, so its user has to see it.
    arrived(file) {
      run.arrived?.(file)
      tell(file, { completed: 100, uploadSuccessful: true })
    },
  })
  release()
  for (const { file } of failures) tell(file, { uploadingAborted: 1 })
  for (const [{ localId }, { iconUrl }] of entries) {
    running.delete(localId)
    if (iconUrl) URL.revokeObjectURL(iconUrl)
  }
  return left.signal.aborted ? [] : failures
}
