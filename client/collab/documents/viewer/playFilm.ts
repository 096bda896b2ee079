import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { filmPath } from '../../../../wire/documents/viewing.ts'
import { hasComponent, hostLoaded } from '../../../core/hosted/componentHost.ts'
import { HostComponentLoader } from '../../../core/hosted/HostComponentLoader.ts'
import { hostOf } from '../documentAddress.ts'
import type { Served } from '../ZynPlugin.ts'

const player = 'video-player'

/** Plays a film of the server in a place of the page: in the player of the component host, or where there is none, in the browser's own. */
export async function playFilm(plugin: Served, { id, name }: AttachedDocument, place: HTMLElement, until: AbortSignal): Promise<void> {
  await hostLoaded()
  if (until.aborted) return
  if (!hasComponent(player)) {
    const film = Object.assign(document.createElement('video'), { controls: true, autoplay: true, playsInline: true, ariaLabel: name })
    film.src = hostOf(plugin) + filmPath(id)
    place.replaceChildren(film)
    return
  }
  place.id = `voideoCont-${id}`
  const loader = new HostComponentLoader(player, place.id)
  loader.componentData.data = { videoPath: filmPath(id), DOC_ID: id, DOC_NAME: name, DOC_TYPE: 'video', height: '100%' }
  await loader.load(until)
}
