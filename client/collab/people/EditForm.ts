import { html, render } from 'lit'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { formEntries, leaveForm, openForm } from '../documents/openForm.ts'
import { text } from '../texts.ts'

interface Tab {
  title: string
  draw(): Content
  /** Why it can't be opened yet; empty when it can. */
  bar?(): string
}

interface Manner {
  title: string
  tabs: readonly Tab[]
  isChanged(): boolean
  /** True once the form can close. Otherwise the user knows why it can't. */
  save(): Promise<boolean>
}

/** The form of a group or a circle: its tabs, and the ways out. */
export class EditForm {
  readonly element = Object.assign(document.createElement('div'), { className: 'dialog-page asWork myGroupPopupPnl', role: 'dialog' })
  readonly #closed = new AbortController()
  #open = 0
  #isSaving = false

  constructor(private readonly manner: Manner) {
    this.element.ariaLabel = manner.title
    formEntries.set(this.element, this)
    this.element.addEventListener('close', () => this.#closed.abort(), { once: true })
    this.element.addEventListener('cancel', (event) => {
      event.preventDefault()
      void this.#cancel()
    })
  }

  get closed(): AbortSignal {
    return this.#closed.signal
  }

  get hasEntry(): boolean {
    return this.manner.isChanged()
  }

  show(until: AbortSignal): void {
    this.redraw()
    openForm(this.element, until)
  }

  async turnTo(tab: number): Promise<void> {
    const bar = this.manner.tabs[tab]?.bar?.()
    if (bar) return ZynAlert.showAlert(bar)
    this.#open = tab
    this.redraw()
    this.element.scrollTop = 0
  }

  redraw(): void {
    if (this.closed.aborted) return
    const { title, tabs } = this.manner
    const drawTab = (tab: Tab, index: number) =>
      html`<button type="button" role="tab" aria-selected=${index === this.#open} class=${index === this.#open ? 'naviTabBrdBtmCol' : 'naviTabBrdBtmGry'}
        @click=${() => void this.turnTo(index)}>${tab.title}</button>`
    render(
      html`<div class="outerHeader grpHeaderHP"><div class="header three-columns"><span></span><h1 class="titleLabel grpHdrLbl">${title}</h1><span></span></div></div>
        <div class="contents"><div class="tabs navigationTabHP" role="tablist">${tabs.map(drawTab)}</div>
          <div class="groupCntntPnl" role="tabpanel" aria-label=${tabs[this.#open]!.title}>${tabs[this.#open]!.draw()}</div></div>
        <div class="outerFooter"><div class="footer three-columns spaced"><button type="button" class="button grpCloseLbl" @click=${() => void this.#cancel()}>${text.cancel}</button>
          <button type="button" class="button primary grpSaveLbl" ?disabled=${this.#isSaving} @click=${() => void this.#save()}>${text.done}</button><span></span></div></div>`,
      this.element,
    )
  }

  async #cancel(): Promise<void> {
    if (this.#isSaving) return
    await leaveEntry(this, ZynAlert.mayDrop, () => leaveForm(this.element))
  }

  async #save(): Promise<void> {
    if (this.#isSaving) return
    this.#isSaving = true
    this.redraw()
    const isDone = await this.manner.save()
    this.#isSaving = false
    if (isDone) leaveForm(this.element)
    else this.redraw()
  }
}
