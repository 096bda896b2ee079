import { LitElement } from 'lit'

/** An element by which a page tells the one around it what to draw: an option, a marker. What stands inside isn't seen. */
export abstract class ContentElement extends LitElement {
  protected override updated(): void {
    this.dispatchEvent(new Event('contentChanged', { bubbles: true }))
  }
}
