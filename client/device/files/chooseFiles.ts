import { getPhotoFromCamera } from '../../../bridges/phone/camera.ts'
import { chooseFiles } from '../../../bridges/phone/fileChooser.ts'
import { contentOf, entryAt } from '../../../bridges/phone/fileSystem.ts'
import { errorText, logged } from '../../../kit/log.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'

/** Some pickers give a bare path, without the "file://" that makes it an address. */
const fileAt = async (path: string): Promise<File> => contentOf(await entryAt(path.startsWith('/') ? `file://${path}` : path))

/** Files of any kind that the user has chosen on his phone; none when he has changed his mind. */
export const pickFiles = async (): Promise<File[]> => Promise.all((await chooseFiles('all', 0)).map(fileAt))

/** Pictures from the user's gallery; no more than `most`, where the phone can count them. */
export async function multipleImageSelect(most: number): Promise<File[]> {
  const chosen = await chooseFiles('image', most)
  try {
    return await Promise.all(chosen.map(fileAt))
  } catch (error) {
    void ZynAlert.showAlert(`Exception in _multipleImageSelect : ${errorText(error)}`)
    throw error
  }
}

/** Rejects when the user has changed his mind. Nothing: the picture was taken, but the phone had no room for it. */
export async function takePicture(): Promise<File | undefined> {
  const address = await getPhotoFromCamera()
  const picture = await logged('camera', 'takePicture', async () => copyOf(await fileAt(address)))
  return picture?.size ? picture : undefined
}

/** Some cameras write each picture to the same place: the one before would be gone. */
const copyOf = async (picture: File): Promise<File> => new File([await picture.arrayBuffer()], picture.name, { type: picture.type })
