import { ReportPanel } from '../figures/ReportPanel.ts'
import type { GivenValues } from '../figures/ReportValues.ts'
import { text } from '../texts.ts'
import type { ViewManner } from './BoardView.ts'

/** Where a report stands. The reports to which it links take its place one after another, and "Back" leads through them again. */
export class ReportPlace {
  readonly #history: { panel: ReportPanel; scrolled: number }[] = []
  readonly #back = Object.assign(document.createElement('button'), { type: 'button', className: 'button associatelabelcntr' })

  constructor(
    name: string,
    given: GivenValues,
    private readonly manner: ViewManner,
  ) {
    this.#back.textContent = `<<${text.back}`
    this.#back.addEventListener('click', () => this.gotoPrevReport())
    this.#open(name, given)
  }

  get panel(): ReportPanel {
    return this.#history.at(-1)!.panel
  }

  get isBelow(): boolean {
    return this.#history.length > 1
  }

  get elements(): HTMLElement[] {
    return this.isBelow ? [this.#back, ...this.panel.elements] : this.panel.elements
  }

  gotoPrevReport(): void {
    if (!this.isBelow) return
    this.#history.pop()!.panel.leave()
    this.manner.changed()
    // It may be another day by now.
    this.panel.catchUp()
    this.manner.scrollTo(this.#history.at(-1)!.scrolled)
  }

  #open(name: string, given: GivenValues): void {
    const { changed, aged, changeScope, asksFirst, until } = this.manner
    const follow = (): void => {
      // The first report tells of itself before it has its place here.
      if (this.#history.length) changed()
    }
    const openLinked = (linked: string, values: GivenValues): void => {
      this.#history.at(-1)!.scrolled = this.manner.scrolled()
      this.#open(linked, values)
      this.manner.scrollTo(0)
    }
    const panel = new ReportPanel(name, given, { changed: follow, aged, openLinked, changeScope, asksFirst, until })
    this.#history.push({ panel, scrolled: 0 })
    follow()
  }
}
