import { errorText } from '../../kit/log.ts'
import { offer } from '../../kit/window.ts'
import { callPhone, hasPhone } from './bridge.ts'
import { contentOf, entryAt } from './fileSystem.ts'

/** Each answers with the picture's address on the phone, and rejects when its user has changed his mind. */
export const getPhotoFromCamera = (): Promise<string> => takePicture({ source: 'CAMERA', quality: 75 })
const getPhotoFromLibrary = (): Promise<string> => takePicture({ source: 'SAVEDPHOTOALBUM' })

const takePicture = async (options: { source: 'CAMERA' | 'SAVEDPHOTOALBUM'; quality?: number }): Promise<string> =>
  String(await callPhone('Camera', 'takePicture', [{ ...options, result: 'FILE_URI' }]))

type Say = (message: string) => void

/** From the album, once it is sure that the picture can be read. */
async function getPhoto(say: Say): Promise<string> {
  const address = addressInAlbum(await getPhotoFromLibrary())
  const entry = await entryAt(address).catch((error) => {
    say('fail resolve file system')
    throw error
  })
  await contentOf(entry)
  return address
}

/** Some phones name the chooser's own address, which nobody else may read; the picture's id stands in it. */
function addressInAlbum(address: string): string {
  const [chooser = '', id] = address.split('%3A')
  return chooser.startsWith('content://com.android') && id !== undefined ? `content://media/external/images/media/${id}` : address
}

type Heard = (answer: string) => void

/** For page scripts. */
export function offerCamera(say: Say): void {
  if (!hasPhone()) return
  const answering = (ask: () => Promise<string>) => (success: Heard, failure?: Heard) => {
    ask().then(success, (reason) => failure?.(errorText(reason)))
  }
  const album = { getPhoto: answering(() => getPhoto(say)), getPhotoFromLibrary: answering(getPhotoFromLibrary) }
  offer({ ...album, getPhotoFromCamera: answering(getPhotoFromCamera) }, { scriptsOnly: true })
}
