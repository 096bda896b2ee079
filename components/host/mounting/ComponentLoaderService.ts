import { errorText } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { drawFailure } from '../drawWaiting.ts'
import type { Entry } from './entries.ts'
import { type ComponentElement, PlacedComponents } from './PlacedComponents.ts'
import { type LoadData, readLoadData } from './PluginConfig.ts'
import type { PluginEvtEmitter } from './PluginEvtEmitter.ts'
import { tellInPlace } from './tellInPlace.ts'

export interface ComponentReference {
  instance?: HTMLElement
}

/** How long a component that is wanted again waits before it is shown in its new place. */
const untilShown = 500

const components = ofUser(
  () => new PlacedComponents(),
  (all) => all.endAll(),
)

/** Places components into elements of the page, keeps those that are wanted again, and ends them. */
export const ComponentLoaderService = {
  /** The component's element is there at once; the browser brings it to life when its file has come. */
  loadComponentAtDom(entry: Entry, place: Element, data: LoadData, key: string, emitter?: PluginEvtEmitter): ComponentReference {
    const known = components().find(key)
    if (!known || readLoadData(data, 'cacheComp') !== true) return { instance: create(entry, place, data, key, emitter) }
    if (known.setPluginMetadata) known.setPluginMetadata(data)
    else known.pluginMetadata = data
    components().placeAgain(key, place, untilShown)
    return { instance: known }
  },
  /** The component stays as it is, for the next load of its key. */
  detachView: (key: string): void => components().putAside(key),
  destroyComponent: (key: string): void => components().end(key),
}

let created = 0

function create(entry: Entry, place: Element, data: LoadData, key: string, emitter?: PluginEvtEmitter): ComponentElement {
  const element = document.createElement(entry.element) as ComponentElement
  const pluginId = `${entry.kind ?? entry.element}_${++created}`
  Object.assign(element, { className: 'hosted', pluginId, pluginMetadata: data, pluginEvtEmitter: emitter })
  element.addEventListener('selected', (event) => emitter?.emit((event as CustomEvent).detail))
  show(entry, element, place, key)
  return element
}

/** Where the file can't be had, the place of the component says so, and offers another try. */
function show(entry: Entry, element: ComponentElement, place: Element, key: string): void {
  components().place(key, element, place)
  entry.load().catch((error) => {
    console.error(`Unable to load component ${entry.element} ${errorText(error)}`, place)
    if (components().find(key) !== element) return
    components().end(key)
    const again = (): void => show(entry, element, place, key)
    tellInPlace(place, drawFailure('This can’t be shown now', again, { more: 'Please check the network.' }))
  })
}
