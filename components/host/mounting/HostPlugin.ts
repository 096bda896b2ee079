import { html } from 'lit'
import { tellUser } from '../messages.ts'
import { ComponentLoaderService, type ComponentReference } from './ComponentLoaderService.ts'
import { findEntry } from './entries.ts'
import { type LoadData, PluginConfig, readLoadData } from './PluginConfig.ts'
import { PluginEvtEmitter } from './PluginEvtEmitter.ts'
import { tellInPlace } from './tellInPlace.ts'

/** A popup may hold an element of the same id as the page below it, and it is the popup that waits for its component. */
const findPlace = (id: unknown): Element | undefined => [...document.querySelectorAll(`[id="${CSS.escape(String(id ?? ''))}"]`)].at(-1)

/** Places the component of that name into the page element that its load data name. The page hears of a failure, and so does the user. */
export function place(name: string, key: string, data: LoadData, emitter?: PluginEvtEmitter): ComponentReference {
  const target = readLoadData(data, 'target-id')
  const [entry, element] = [findEntry(name), findPlace(target)]
  if (entry && element) return ComponentLoaderService.loadComponentAtDom(entry, element, data, key, emitter)
  console.error(`Unable to load component ${name}`, element ?? `There is no element "${target}".`)
  const sentence = `“${name}” can’t be shown here.`
  if (element) tellInPlace(element, html`<p class="empty" role="alert">${sentence}</p>`)
  else void tellUser(sentence)
  return {}
}

/** What pages need to speak to components; the last they hand back unchanged. */
export const forPages = { pluginEvtEmitter: PluginEvtEmitter, pluginConfig: PluginConfig, pluginMI: {} }

/** The component host as pages find it. */
export const HostPlugin = {
  ...forPages,
  /** Whether there is such a component. What leads to one isn't shown without it. */
  has: (name: string): boolean => findEntry(name) !== undefined,
  loadPlugin: (name: string, data: LoadData, _: unknown, emitter?: PluginEvtEmitter): ComponentReference =>
    place(name, name, data, emitter),
  destroyPlugin: ComponentLoaderService.destroyComponent,
  detachPlugin: ComponentLoaderService.detachView,
}
