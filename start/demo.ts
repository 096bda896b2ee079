// The stand-in phone has to be there before the client looks for one.
import '../standin/phone/phone.ts'
import './MobileZyn.ts'
import { askBeforeUnload } from '../client/core/askBeforeUnload.ts'
import { hear } from '../client/core/news.ts'
import { contents } from './contents.ts'

// Its phone is played: it stands in a browser.
askBeforeUnload()

/** What is loaded only when it is needed, and serves without a network, too. */
const further = [
  () => import('../client/offline/entry/answerStep.ts'),
  () => import('../client/device/files/spareCopies.ts'),
  () => import('../client/device/forgetUserData.ts'),
  () => import('./functions/openObjects.ts'),
  () => import('../client/collab/detailing/MediaPlayer.ts'),
  () => import('../client/collab/detailing/tellUsage.ts'),
  () => import('../client/collab/documents/mainEdition/pagePhotos.ts'),
  () => import('../client/collab/showAttachmentsPopup.ts'),
  () => import('../client/session/menus/changePicture.ts'),
  () => import('../client/session/workplace/ApplicationsPage.ts'),
  async () => (await import('../kit/charts/charts.ts')).loadDrawing('regions'),
  () => import('signature_pad'),
  () => import('cropperjs'),
]

/** A phone has the client's files with it. A browser fetches them once their user is signed in, so that he can cut the network and go on. */
async function fetchScreens(): Promise<void> {
  const { kinds } = await import('../client/editor/kinds.ts')
  // Lists and records are opened first.
  const screens = [contents.feed!, contents.editor!, ...Object.values(contents)]
  for (const load of [...screens, ...kinds.map((kind) => kind.load), ...further]) await load().catch(() => {})
  performance.mark('client fetched')
}
hear('signed in', () => void fetchScreens(), new AbortController().signal)
