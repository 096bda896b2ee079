import { noChange } from 'lit'
import { AsyncDirective } from 'lit/async-directive.js'
import { directive, type ElementPart } from 'lit/directive.js'

class WhenBack extends AsyncDirective {
  #run = (): void => {}
  #shown?: AbortController

  override render(_run: () => void): unknown {
    return noChange
  }

  override update(_: ElementPart, [run]: [() => void]): unknown {
    this.#run = run
    if (this.isConnected && !this.#shown) this.#watchNetwork()
    return noChange
  }

  #watchNetwork(): void {
    this.#shown = new AbortController()
    addEventListener('online', () => this.#run(), { signal: this.#shown.signal })
  }

  protected override disconnected(): void {
    this.#shown?.abort()
    this.#shown = undefined
  }

  protected override reconnected(): void {
    this.#watchNetwork()
    this.#run()
  }
}

/**
 * Does something each time that the element comes back with its page, or the network does. The login takes the page away, too, until its user
 * is there again.
 */
export const whenBack = directive(WhenBack)
