import { leaveForm, openForm } from '../../../client/collab/documents/openForm.ts'
import type { Handler, HandlerType, ZynPlugin } from '../../../client/collab/documents/ZynPlugin.ts'
import { text } from '../../../client/core/texts.ts'
import { errorText, logged } from '../../../kit/log.ts'
import type { Constant } from './enums.ts'
import { fail } from './exceptions.ts'
import type { PluginMetadata } from './metadata.ts'
import { tellMissing } from './tellMissing.ts'

type Form = 'getAddUI' | 'getEditUI' | 'getViewUI'

/**
 * A plugin as page scripts make it. They are answered at once, yet its code comes with the first thing that is asked of it: what they have
 * told it before is told it then, in the same order.
 */
export abstract class PagePlugin<Plugin extends ZynPlugin> {
  readonly #told: ((plugin: Plugin) => void)[] = []
  #plugin?: Promise<Plugin>
  #loaded?: Plugin

  protected abstract make(): Promise<Plugin>
  /** Whether its forms take a window of their own, wherever a page puts them. */
  protected readonly fillsWindow: boolean = false
  /** Whether a form that the page hasn't placed by the end of the event shows itself. */
  protected readonly showsItself: boolean = false

  #tell(what: (plugin: Plugin) => void): void {
    if (this.#plugin) void this.ask(what)
    else this.#told.push(what)
  }

  async #begin(): Promise<Plugin> {
    const plugin = await this.make()
    for (const what of this.#told.splice(0)) what(plugin)
    this.#loaded = plugin
    return plugin
  }

  /** Nothing when its code can't be had: then `missing` hears why. */
  protected ask<Answer>(
    what: (plugin: Plugin) => Answer | Promise<Answer>,
    missing?: (error: string) => void,
  ): Promise<Answer | undefined> {
    this.#plugin ??= this.#begin()
    const plugin = this.#plugin
    plugin.catch((error) => {
      if (this.#plugin === plugin) this.#plugin = undefined // the next one tries again
      missing?.(errorText(error))
    })
    return Promise.resolve(logged('ZynPluginJSExport', 'ask', async () => what(await plugin)))
  }

  /** An element that fills itself. */
  #form(name: Form): HTMLElement {
    const place = Object.assign(document.createElement('div'), { className: this.fillsWindow ? 'pluginForm fillsWindow' : 'pluginForm' })
    const missing = (): void => {
      if (!this.fillsWindow) place.textContent = text.notLoaded
      else {
        leaveForm(place) // an empty one would bar the page
        void tellMissing()
      }
    }
    void this.ask((plugin) => {
      const form = plugin[name]()
      if (form) placeForm(form, place)
    }, missing)
    if (this.showsItself) setTimeout(() => place.isConnected || openForm(place))
    return place
  }

  init(metadata: PluginMetadata): void {
    if (typeof metadata?.getObject !== 'function') fail('given metadata is not window[defaultNamespace].metadata.PluginMetadata.')
    const given = metadata.getObject()
    this.#tell((plugin) => plugin.init(given))
  }

  getAddUI = (): HTMLElement | undefined => this.#form('getAddUI')
  getEditUI = (): HTMLElement | undefined => this.#form('getEditUI')
  getViewUI = (): HTMLElement | undefined => this.#form('getViewUI')

  addHandler = (handler?: Handler, type?: Constant): void =>
    this.#tell((plugin) => plugin.addHandler(typeof handler === 'function' ? handler : undefined, String(type) as HandlerType))

  dispose = (): void => this.#tell((plugin) => plugin.dispose())
  setOffline = (isOffline: boolean): void => this.#tell((plugin) => plugin.setOffline(Boolean(isOffline)))
  setPluginData = (data: unknown): void => this.#tell((plugin) => plugin.setPluginData(data))
  getWrappedObject = (): unknown => this.#loaded ?? this
}

/** Whoever shows the place hears from it what he would hear from the form, and the other way round. */
function placeForm(form: HTMLElement, place: HTMLElement): void {
  const { activeElement } = document
  // The place itself can't have it: as long as it was empty, the focus has stayed in the page below.
  const isOver = place.parentElement?.matches('.layer') && !activeElement?.closest('.layer')
  const hadFocus = isOver || place.contains(activeElement) || activeElement === document.body
  form.addEventListener('close', () => place.dispatchEvent(new Event('close')), { once: true })
  place.addEventListener('close', () => form.dispatchEvent(new Event('close')), { once: true })
  place.addEventListener('cancel', (event) => {
    if (!form.dispatchEvent(new Event('cancel', { cancelable: true }))) event.preventDefault()
  })
  place.replaceChildren(form)
  if (hadFocus && form.role === 'dialog') {
    form.tabIndex = -1
    form.focus({ preventScroll: true })
  }
}
