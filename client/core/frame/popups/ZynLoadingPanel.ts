import { render } from 'lit'
import { beginWait, drawWait, type Wait } from '../../../../kit/popups/busy.ts'
import { text } from '../../texts.ts'

/** "M" covers the page; "B" can also show itself in a panel of its caller. */
type LoadingMode = 'M' | 'B'

/** A wait that tells how far it is, and has buttons for those who can do without its end. */
export class ZynLoadingPanel {
  private static shared?: ZynLoadingPanel
  private message = text.loading
  private wait?: Wait
  private parent?: HTMLElement
  private readonly place = document.createElement('div')
  private readonly extras = document.createElement('div')
  private readonly progress = document.createElement('progress')

  constructor(private readonly mode: LoadingMode) {
    this.place.className = 'waiting-inside'
    this.extras.className = 'loadingPanelContainer'
    this.progress.max = 100
    this.progress.ariaLabel = text.progress
  }

  /** One panel serves the whole client: its first caller decides the mode. */
  static getInstance(mode: LoadingMode): ZynLoadingPanel {
    ZynLoadingPanel.shared ??= new ZynLoadingPanel(mode)
    return ZynLoadingPanel.shared
  }

  setLoading(show: boolean): void {
    if (show === Boolean(this.wait)) return
    this.wait?.end()
    this.wait = show ? this.begin() : undefined
    if (show) return
    this.message = text.loading
    this.progress.remove()
  }

  setMessage(message: string): void {
    this.message = message
    this.wait?.say(message)
  }

  /** Per cent, as digits. */
  setProgress(percentage: string): void {
    this.progress.value = Number(percentage) || 0
    this.extras.prepend(this.progress)
  }

  /** The widget stays in the panel until `clearWidgets`, also while the panel isn't shown. */
  addWidget(widget: Node): void {
    if (this.mode === 'M') this.extras.append(widget)
  }

  clearWidgets(): void {
    if (this.mode === 'M') this.extras.replaceChildren()
  }

  /** From now on the panel shows itself in `parent`, and the rest of the page can be used. */
  setParentPanel(parent: HTMLElement): void {
    if (this.mode === 'M') return
    this.parent = parent
    if (!this.wait) return
    this.wait.end()
    this.wait = this.begin()
  }

  /** The panel's element while it is shown, for a caller that has its own place for it. */
  getPopup(): Element | null {
    return this.mode === 'B' && this.wait ? this.extras.closest('.loadingPnl') : null
  }

  private begin(): Wait {
    const { parent, place, extras } = this
    if (!parent) return beginWait(this.message, extras)
    const say = (message: string): void => {
      render(drawWait(message, extras), place)
    }
    say(this.message)
    parent.replaceChildren(place)
    return { say, end: () => place.remove() }
  }
}
