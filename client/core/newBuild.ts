import { send } from '../../kit/requests/transport.ts'
import { shared } from '../../kit/shared.ts'
import { ZynAlert } from './frame/popups/ZynAlert.ts'
import { text } from './texts.ts'

/** Many servers give a page in place of a file that is gone, unless whoever asks wants nothing but a script. */
const headers = { Accept: 'text/javascript' }

/** A server that was updated has other files of the client than the page that stands open: what hasn't been loaded of it never comes. */
async function isReplaced(): Promise<boolean> {
  const { status } = await send({ method: 'GET', url: `${import.meta.url}?${Date.now()}`, headers })
  return status === 404
}

let isPutOff = false

/** When a part of the client can't be loaded: whether that is because of a new build. Its user has been asked then whether he wants it now. */
export const offerNewBuild = shared(async (): Promise<boolean> => {
  if (!(await isReplaced())) return false
  if (await ZynAlert.confirm(text.newBuild, text.loadNow, text.notNow)) location.reload()
  else isPutOff = true
  return true
})

/** The bundler tells the page of every part that doesn't come. Those that load in the background fail one after another, and ask once. */
export function watchForNewBuild(): void {
  addEventListener('vite:preloadError', () => {
    if (!isPutOff) void offerNewBuild()
  })
}
