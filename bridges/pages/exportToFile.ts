import { ZynAlert } from '../../client/core/frame/ZynAlert.ts'
import { fill } from '../../client/device/files.ts'
import { errorText } from '../../kit/log.ts'
import { type FileEntry, type Folder, fromPlugin, hasFileSystem, lastingFolder } from '../phone/fileSystem.ts'

/** A grid as a file. */
interface Export {
  data?: BlobPart
  fileName?: string
  name?: string
}

/** Puts it where the user finds what apps have saved for him. The name is often a title, which may have any sign in it. */
export async function exportToFile({ data, fileName, name }: Export): Promise<void> {
  if (!hasFileSystem()) return
  const file = (fileName || name || 'export.xlsx').replace(/[\\/]/g, '-')
  try {
    const root = await lastingFolder()
    const noFolder = 'Error while getting Download directory access'
    const folder = await fromPlugin<Folder>(noFolder, (done, failed) => root.getDirectory('/Download', { create: false }, done, failed), '')
    const notMade = 'onErrorCreateFile: '
    const entry = await fromPlugin<FileEntry>(notMade, (done, failed) => folder.getFile(file, { create: true }, done, failed))
    if (!data) return
    await fill(entry, new Blob([data], { type: 'application/vnd.ms-excel' }))
    await ZynAlert.showAlert(`${file} exported successfully.`)
  } catch (error) {
    console.error(errorText(error))
    await ZynAlert.showAlert(errorText(error))
  }
}
