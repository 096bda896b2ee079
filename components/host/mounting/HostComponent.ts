import { property } from 'lit/decorators.js'
import { HostElement } from '../HostElement.ts'
import type { LoadData } from './PluginConfig.ts'
import type { PluginEvtEmitter } from './PluginEvtEmitter.ts'

/**
 * A screen that a page places by its name. What it tells with `emit('selected', value)` reaches the page. It goes on while it is out of
 * the document, for a covered page brings it back; what it holds hangs on `ended`.
 */
export abstract class HostComponent extends HostElement {
  /** There from the first `willUpdate` on, and written again each time a cached component is shown anew. */
  @property({ attribute: false }) pluginMetadata!: LoadData
  @property({ attribute: false }) pluginEvtEmitter?: PluginEvtEmitter
  /** By which a page tells one component from another. */
  pluginId!: string
  readonly #end = new AbortController()

  /** Aborted when the component is destroyed, when its user goes, or when another takes its place. */
  get ended(): AbortSignal {
    return this.#end.signal
  }

  /** For pages that have their components begin. Most do so by themselves. */
  init(): void {}

  setPluginMetadata(metadata: LoadData): void {
    this.pluginMetadata = metadata
  }

  destroy(): void {
    this.#end.abort()
  }
}
