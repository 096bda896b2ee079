import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { saveIn } from '../../client/device/files/files.ts'
import { errorText } from '../../kit/log.ts'
import { type Folder, fromPlugin, hasFileSystem, lastingFolder } from '../phone/fileSystem.ts'

/** A grid as a file. */
interface Export {
  data?: BlobPart
  fileName?: string
  name?: string
}

/** Saves it in the folder where the phone's user looks for what apps have saved for him. */
export async function exportToFile({ data = '', fileName, name }: Export): Promise<void> {
  if (!hasFileSystem()) return
  // The name is often a title, such as "Returns: 01/2027", with signs that phones allow in no name.
  const file = (fileName || name || 'export.xlsx').replace(/[\\/:*?"<>|]/g, '-')
  try {
    const root = await lastingFolder()
    const noFolder = 'Error while getting Download directory access'
    const folder = await fromPlugin<Folder>(noFolder, (done, failed) => root.getDirectory('/Download', { create: false }, done, failed), '')
    await saveIn(folder, file, new Blob([data], { type: 'application/vnd.ms-excel' }))
    if (data) await ZynAlert.showAlert(`${file} exported successfully.`)
  } catch (error) {
    console.error(errorText(error))
    await ZynAlert.showAlert(errorText(error))
  }
}
