import { property } from 'lit/decorators.js'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { HostElement } from '../HostElement.ts'
import { mayDrop } from '../messages.ts'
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

  /** Whether the user has entered something that isn't saved: he is asked before that is lost, by whatever way he leaves. */
  get hasEntry(): boolean {
    return false
  }

  /** Drops it, once its user has consented. A component that is cached will be shown again. */
  async abort(): Promise<boolean> {
    return true
  }

  /** Where "Back" leads, also that of the phone. A screen that has come further goes to what it has shown before. */
  goBack(): void {
    void leaveEntry(this, mayDrop, () => this.leave())
  }

  /** Back to the page from which it was opened. */
  protected leave(): void {
    this.emit('selected', { id: 'left' })
  }
}
