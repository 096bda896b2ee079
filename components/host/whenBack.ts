import { noChange } from 'lit'
import { AsyncDirective } from 'lit/async-directive.js'
import { directive, type ElementPart } from 'lit/directive.js'

class WhenBack extends AsyncDirective {
  #run = (): void => {}

  override render(_run: () => void): unknown {
    return noChange
  }

  override update(_: ElementPart, [run]: [() => void]): unknown {
    this.#run = run
    return noChange
  }

  protected override reconnected(): void {
    this.#run()
  }
}

/** Does something each time that the element comes back with its page. The login takes the page away, too, until its user is there again. */
export const whenBack = directive(WhenBack)
