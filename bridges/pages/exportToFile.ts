import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { saveIn } from '../../client/device/files/files.ts'
import { errorText } from '../../kit/log.ts'
import { plainName } from '../../kit/texts/fileNames.ts'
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
  // The name is often a title.
  const file = plainName(fileName || name || 'export.xlsx')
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
