import { getPhotoFromCamera } from '../../../bridges/phone/camera.ts'
import { chooseFiles } from '../../../bridges/phone/fileChooser.ts'
import { contentOf, entryAt } from '../../../bridges/phone/fileSystem.ts'
import { logged } from '../../../kit/log.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text } from '../texts.ts'

/** Some pickers give a bare path, without the "file://" that makes it an address. */
const fileAt = async (path: string): Promise<File> => contentOf(await entryAt(path.startsWith('/') ? `file://${path}` : path))

/** Their user hears of those that can't be read, such as what lies in a cloud, and has the others. */
async function filesAt(paths: readonly string[]): Promise<File[]> {
  const lost: string[] = []
  const read = (path: string): Promise<File | []> =>
    fileAt(path).catch(() => {
      lost.push(path.slice(path.lastIndexOf('/') + 1))
      return []
    })
  const files = (await Promise.all(paths.map(read))).flat()
  if (lost.length) void ZynAlert.showAlert([text.notReadable, ...lost].join('\n'))
  return files
}

/** Files of any kind that the user has chosen on his phone; none when he has changed his mind. */
export const pickFiles = async (): Promise<File[]> => filesAt(await chooseFiles('all', 0))

/** Pictures from the user's gallery; no more than `most`, where the phone can count them. */
export const multipleImageSelect = async (most: number): Promise<File[]> => filesAt(await chooseFiles('image', most))

/** Rejects when the user has changed his mind. Nothing: the picture was taken, but the phone had no room for it. */
export async function takePicture(): Promise<File | undefined> {
  const address = await getPhotoFromCamera()
  const picture = await logged('camera', 'takePicture', async () => copyOf(await fileAt(address)))
  return picture?.size ? picture : undefined
}

/** Some cameras write each picture to the same place: the one before would be gone. */
const copyOf = async (picture: File): Promise<File> => new File([await picture.arrayBuffer()], picture.name, { type: picture.type })
