import { html, render, type TemplateResult } from 'lit'

export type Content = TemplateResult | Node | string | null
/** Columns of the header: the action on the right, the way back on the left, the title between them. */
export type Place = 1 | 2 | 3

/** A page of the client: header, sub-header, content and footer. */
export abstract class WallToWallPanel {
  readonly element = document.createElement('div')
  private readonly leaving = new AbortController()

  /** Draws nothing: a subclass's own fields aren't set yet. */
  constructor(
    protected title: string,
    readonly from?: WallToWallPanel,
  ) {}

  /** Ends when the page is left, not when another covers it. */
  get left(): AbortSignal {
    return this.leaving.signal
  }

  protected abstract draw(): Content

  /** Shows this page in place of the one that is open. */
  enter(): void {
    document.body.append(this.element)
    this.refresh()
  }

  refresh(): void {
    render(html`<header>${this.title}</header><main>${this.draw()}</main>`, this.element)
  }

  leave(): void {
    this.leaving.abort()
    this.element.remove()
  }

  setTitle(title: string): void {
    this.title = title
  }

  setHeaderAt(_content: Content, _place: Place): void {}
  setFooter(_content: Content): void {}
  addSubHeader(_content: Content): void {}
}
