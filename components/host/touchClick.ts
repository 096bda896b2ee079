import { type ElementPart, noChange } from 'lit'
import { Directive, directive } from 'lit/directive.js'
import { onTap } from '../../kit/tap.ts'

type Run = (event: MouseEvent) => unknown

class TouchClickDirective extends Directive {
  private touchClick?: Run

  render(_: Run): typeof noChange {
    return noChange
  }

  override update({ element }: ElementPart, [run]: [Run]): typeof noChange {
    if (!this.touchClick)
      onTap(element as HTMLElement, (event) => {
        event.stopPropagation()
        event.preventDefault()
        this.touchClick?.(event)
      })
    this.touchClick = run
    return noChange
  }
}

/** `<li ${touchClick(choose)}>`: a tap or a click, but none from a finger that scrolls the list. */
export const touchClick = directive(TouchClickDirective)
