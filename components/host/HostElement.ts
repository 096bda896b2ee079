import { LitElement, type PropertyDeclaration } from 'lit'
import { property } from 'lit/decorators.js'
import type { Observable } from 'rxjs'

/** An input: a property under its field's name, and an attribute under the name that pages bind. */
export const input = (attribute?: string, declaration: PropertyDeclaration = {}) =>
  property({ ...declaration, ...(attribute && { attribute: attribute.toLowerCase() }) })

type Follow = () => { unsubscribe(): void }

/** What all elements of the component host have in common. They draw into the page itself, so that its style sheets reach them. */
export abstract class HostElement extends LitElement {
  /**
   * What the page has put inside the element. A drawing places it where it belongs (`${this.caption}`); whoever put it there goes on
   * drawing into it.
   */
  protected readonly caption = Object.assign(document.createElement('span'), { className: 'caption' })
  readonly #followed: Follow[] = []
  /** Nothing while the element is out of the page. */
  #following?: ReturnType<Follow>[]

  protected override createRenderRoot(): HTMLElement {
    this.caption.append(...this.childNodes)
    return this
  }

  /** For those who read what the page has put inside: they are drawn again when it changes. */
  protected watchCaption(): void {
    this.caption.addEventListener('contentChanged', () => this.requestUpdate())
    new MutationObserver(() => this.requestUpdate()).observe(this.caption, { childList: true, characterData: true, subtree: true })
  }

  /** An output: it reaches those who listen on this very element. */
  protected emit(name: string, value?: unknown): void {
    this.dispatchEvent(new CustomEvent(name, { detail: value }))
  }

  /** Hears a stream while the element is in the page. A covered page takes its elements out, and brings them back as they were. */
  protected follow<Value>(stream: Observable<Value>, take: (value: Value) => void): void {
    const begin: Follow = () => stream.subscribe(take)
    this.#followed.push(begin)
    this.#following?.push(begin())
  }

  override connectedCallback(): void {
    super.connectedCallback()
    const following: ReturnType<Follow>[] = []
    this.#following = following
    for (const begin of [...this.#followed]) following.push(begin())
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    for (const one of this.#following ?? []) one.unsubscribe()
    this.#following = undefined
  }
}
