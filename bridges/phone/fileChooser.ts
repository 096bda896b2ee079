import { onPage } from '../../kit/window.ts'
import { callPhone, hasPhone } from './bridge.ts'

type Chosen = (addresses: unknown) => void
type ChoosePictures = (done: Chosen, failed: (reason: unknown) => void, options: { maximumImagesCount: number }) => void
type ChooseFiles = (done: Chosen, failed: (reason: unknown) => void, types: readonly string[]) => void

/** What iOS calls the kinds of files that its user may choose. */
const allKinds = [
  ...['public.image', 'public.audio', 'public.content', 'public.presentation', 'public.archive ', 'public.text', 'public.vcard'],
  ...['public.camera-raw-image', 'public.video', 'public.movie', 'public.audio', 'public.data', 'public.archive'],
]

/** Addresses of the files that the user has chosen; none when he has changed his mind. iOS has choosers of its own on the page. */
export async function chooseFiles(kind: 'image' | 'all', most: number): Promise<string[]> {
  const pictures = kind === 'image' && onPage<ChoosePictures>('imagePicker.getPictures')
  const files = kind === 'all' && onPage<ChooseFiles>('FilePicker.pickFile')
  if (!pictures && !files && !hasPhone()) throw new Error('Plugin not found.')
  const chosen = await new Promise<unknown>((done, failed) => {
    if (pictures) pictures(done, failed, { maximumImagesCount: most })
    else if (files) files(done, failed, allKinds)
    else callPhone('ChooseFiles', 'select', [kind]).then(done, failed)
  })
  return [chosen].flat().filter(Boolean).map(String)
}
