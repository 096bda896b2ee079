import { html, render } from 'lit'
import drawing from 'lucide-static/icons/panel-left.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { onTap } from '../../../kit/tap.ts'
import { getOrientation } from '../platform.ts'
import { text } from '../texts.ts'
import { listenToDrags } from './gestures/SwipeTouch.ts'

/** In pixels; a narrower window shows one page at a time. */
const roomForTwo = 600

const make = (name: string, className: string): HTMLElement => Object.assign(document.createElement(name), { className })
const hasPage = (panel: HTMLElement): boolean => panel.querySelector(':scope > .page') !== null

/** The window of a tablet: menus on the left, the work beside them. What stands in it stays as it is, however the device is turned. */
export class ZynParentSplitPanel {
  readonly element = make('div', 'parentSplitPanel')
  readonly left = make('aside', 'splitPanelStyle side')
  readonly right = make('div', 'splitPanelStyle')
  /** What is entered while the work stays in sight. */
  readonly beside = make('aside', 'splitPanelStyle side besideWork')
  private readonly divider = make('button', 'divider') as HTMLButtonElement
  private closing = new AbortController()
  /** The width of the window, when it was last measured. */
  private width = 0
  private isTight = false
  /** The menu is hidden, and the work has the whole window. */
  private isFullWidth = false
  private wasFullWidth = false

  constructor() {
    this.element.id = 'zynParentSplitPanel'
    this.element.append(this.left, this.divider, this.beside, this.right)
    this.divider.ariaLabel = text.menu
    this.right.append(nothingOpen())
    onTap(this.divider, () => this.toggle())
    listenToDrags(this.element, this.divider, {
      position: () => (this.hasBoth ? this.leftWidth : Number.NaN), // else it is near no finger
      follow: (x) => this.follow(x),
      toggle: () => this.toggle(),
    })
  }

  /** The width of the menu in pixels; 0 while it is hidden. Without work beside it the menu is always shown. */
  get leftWidth(): number {
    return !this.hasMenu || (this.isFullWidth && this.hasWork) ? 0 : this.menuWidth
  }

  get isMenuBeside(): boolean {
    return this.element.isConnected && this.leftWidth > 0 && this.leftWidth < this.width
  }

  private get menuWidth(): number {
    const isAlone = this.width < roomForTwo || (this.isTight && !this.hasWork)
    return isAlone ? this.width : Math.floor((this.width * 28) / 100)
  }

  private get hasWork(): boolean {
    return hasPage(this.right)
  }

  /** A page of the server that wants one thing of the client has no menu. */
  private get hasMenu(): boolean {
    return hasPage(this.left)
  }

  private get hasBoth(): boolean {
    return this.hasMenu && this.hasWork
  }

  /** A page has come into one of the two panels, or the user wants to see it. */
  bringForward(panel: Element): void {
    if (!this.element.isConnected) this.open()
    if (panel === this.left) this.isFullWidth = false
    else if (this.isTight) this.isFullWidth = true
    this.updateUI()
  }

  /** Takes the panel out of the window, which belongs to another page now. */
  close(): void {
    this.closing.abort()
    this.element.remove()
    document.body.style.removeProperty('--page-left')
  }

  private open(): void {
    document.body.append(this.element)
    this.closing = new AbortController()
    addEventListener('resize', () => this.repaint(), { signal: this.closing.signal })
    Object.assign(this, { width: 0, isTight: false, isFullWidth: false })
    this.repaint()
  }

  private toggle(): void {
    this.isFullWidth = !this.isFullWidth
    this.updateUI()
  }

  /** The device was turned. An opening keyboard makes the window lower, never narrower. */
  private repaint(): void {
    const { clientWidth } = document.documentElement
    if (clientWidth === this.width) return
    this.width = clientWidth
    const isTight = clientWidth < roomForTwo || getOrientation() === 'PORTRAIT'
    if (isTight && !this.isTight) this.wasFullWidth = this.isFullWidth
    if (isTight !== this.isTight) this.isFullWidth = isTight || this.wasFullWidth
    this.isTight = isTight
    this.updateUI()
  }

  private updateUI(): void {
    const { leftWidth, menuWidth, width, left, right, element } = this
    const isAlone = leftWidth === width
    element.classList.toggle('menuOnly', isAlone)
    element.classList.toggle('workOnly', leftWidth === 0)
    element.style.setProperty('--menu', `${menuWidth}px`)
    document.body.style.setProperty('--page-left', `${leftWidth && !isAlone ? leftWidth + 1 : 0}px`) // popups of the work stand over it
    this.divider.ariaExpanded = String(leftWidth > 0)
    this.divider.disabled = !this.hasBoth
    this.follow(undefined)
    const hidden = isAlone ? right : leftWidth === 0 ? left : undefined
    const { activeElement } = document
    if (hidden?.contains(activeElement)) (activeElement as HTMLElement).blur()
  }

  private follow(x: number | undefined): void {
    this.element.classList.toggle('dragged', x !== undefined)
    this.element.style.setProperty('--edge', `${Math.min(x ?? this.leftWidth, this.menuWidth)}px`)
  }
}

function nothingOpen(): HTMLElement {
  const element = make('div', 'nothingOpen')
  const words = html`${icon(drawing)}<strong>${text.nothingOpen}</strong><span>${text.chooseInMenu}</span>`
  render(html`<div class="outerHeader"></div><main class="empty">${words}</main>`, element)
  return element
}
