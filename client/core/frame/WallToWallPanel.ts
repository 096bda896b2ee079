import { html, render, type TemplateResult } from 'lit'
import { applyHeadRoomEffect } from '../../../kit/headroom.ts'
import { keepFieldInSight } from '../../../kit/keyboard.ts'
import { logged } from '../../../kit/log.ts'
import { holdEntry, leaveEntry, openEntries } from '../../../kit/openEntries.ts'
import { bringPopupsBack } from '../../../kit/popups/overPages.ts'
import { canOpen, openScreen } from '../screens.ts'
import { onTablet } from '../session.ts'
import { text } from '../texts.ts'
import { pageBelow } from './besideMenu.ts'
import { bringForward, closePage, currentPage, isMenuBeside, menuContainer, placePage, wayBack, workContainer } from './pages.ts'
import { ZynAlert } from './popups/ZynAlert.ts'
import { standardButton } from './standardButtons.ts'
import { ZynColumnLayout } from './ZynColumnLayout.ts'

export type Content = TemplateResult | Node | string | null
/** Columns of the header: the action on the right, the way back on the left, the title between them. */
export type Place = 1 | 2 | 3

/** By these ids page functions, style sheets and components find and change the parts of the page that is open. */
const ids = {
  phone: ['MobileHeader', 'MobileSubheader', 'MobileContents', 'MobileFooter'],
  tablet: ['PageComponentHeader', 'PageSubheader', 'PageComponentContents', 'PageComponentFooter'],
  besidePage: ['MenuComponentHeader', 'MenuSubheader', 'MenuComponetContents', 'MenuComponentFooter'],
} as const

const part = (name: string, className: string): HTMLElement => Object.assign(document.createElement(name), { className })

/**
 * A page of the client: header, sub-header, content and footer.
 *
 * A page kind has `draw()`, and calls `refresh()` when its state has changed. What stands in the frame it sets where it
 * knows it: in its constructor, after a reply, or in `draw()` itself.
 */
export abstract class WallToWallPanel {
  readonly element = part('div', 'page')
  /** Holds the header and the row below it, so that readers of the screen find both in one landmark. */
  private readonly top = part('header', 'page-top')
  private readonly header = part('div', 'outerHeader')
  private readonly subHeader = part('div', 'subheader subheader--fixed hide-from-print')
  private readonly contents = part('div', 'contents')
  private readonly footer = part('footer', 'outerFooter')
  private readonly columns: Record<Place, Content> = { 1: null, 2: null, 3: null }
  private readonly leaving = new AbortController()
  private entered = false
  private scrolled = 0
  private focused: Element | null = null

  /** Draws nothing: a subclass's own fields aren't set yet. */
  constructor(
    protected title: string,
    /** The page that "Back" returns to. */
    public from?: WallToWallPanel,
  ) {
    this.top.append(this.header)
    this.element.append(this.top, this.contents)
    this.setSize('--footer', 0)
  }

  /** Ends when the page is left, not when another covers it. */
  get left(): AbortSignal {
    return this.leaving.signal
  }

  protected abstract draw(): Content

  /** Where the page goes: menus into `menuContainer()`, a page that takes the whole window even on a tablet into the body. */
  protected parentContainer(): HTMLElement | undefined {
    return workContainer()
  }

  /** Shows this page in place of the one that is open. A page that comes back looks as it did. */
  enter(): void {
    if (this.element.isConnected) {
      this.comeForward()
      return
    }
    if (this.left.aborted) throw new Error(`The page "${this.title}" was left; open a new one.`)
    const container = this.parentContainer()
    if (!container) return void ZynAlert.showAlert('ERROR: <parentContainer> is null. How???')
    logged('W2WPanel', 'enter', () => {
      if (!this.entered) this.spareEntries(container)
      this.refresh() // first, so that a page that can't be drawn leaves the user where he is
      placePage(this, container)
      this.nameParts()
      if (!this.entered) this.followUser()
      this.scroller().scrollTop = this.scrolled
      this.takeFocus()
      this.entered = true
    })
  }

  /** Scripts and links open their pages from the one that was used last: on a tablet that may be the menu, beside half an order. */
  private spareEntries(container: HTMLElement): void {
    if (this.from?.isMenu && container === workContainer() && openEntries().length) this.from = pageBelow(this.from)
  }

  /** Draws what has changed since the last time. */
  refresh(): void {
    this.drawHeader()
    const content = this.draw()
    // All below inherits the heights of the bars: known later, they would have the whole page styled a second time.
    this.measureBars()
    render(content, this.contents)
  }

  /** Takes the page out of sight, to come back as it is. */
  cover(): void {
    this.scrolled = this.scroller().scrollTop
    this.focused = this.element.contains(document.activeElement) ? document.activeElement : null
    this.element.remove()
  }

  /** Ends the page. To close it and go on, enter another one. */
  leave(): void {
    this.leaving.abort()
    this.element.remove()
  }

  /** The user wants to go back. What he has entered here goes only with his consent. */
  back(): void {
    const ask = (): Promise<boolean> => this.askToLeave()
    void leaveEntry(this, ask, () => this.left.aborted || this.leadBack())
  }

  /** For pages with an entry that isn't simply lost. */
  protected askToLeave(): Promise<boolean> {
    return ZynAlert.mayDrop()
  }

  /** Where "Back" leads: to the page that this one was opened from, as it was. A menu that is in sight beside it stays as it is. */
  protected leadBack(): void {
    const isFromMenu = this.from?.parentContainer() === menuContainer() && this.parentContainer() === workContainer()
    if (!isFromMenu || !isMenuBeside()) this.from?.enter()
    else if (canOpen('dashboard')) void openScreen('dashboard', {}).then(() => bringPopupsBack(this.from!))
    else {
      closePage(this)
      currentPage()?.comeForward()
    }
  }

  /** On a tablet it stands beside the work. */
  get isMenu(): boolean {
    return onTablet() && this.parentContainer() === menuContainer()
  }

  /** Whether it makes way for what the menu opens next: nobody has entered anything in a list. */
  get makesWay(): boolean {
    return false
  }

  /** Whether a record is only looked at: "Back" ends that without a question. */
  get isViewed(): boolean {
    return false
  }

  /** Whether the page is for a record that its user has just begun. */
  get isNew(): boolean {
    return false
  }

  /** Whether the user has entered something that would be lost with the page: he is asked before that happens, by whatever way he leaves. */
  get hasEntry(): boolean {
    return false
  }

  /** Ends the entry of a page that has one, once its user has consented; false when that didn't work and the page must stay. */
  async abort(): Promise<boolean> {
    return true
  }

  /** The first page of all, as it was left. */
  home(): void {
    const first = wayBack(this).at(-1)
    if (first && first !== this) first.enter()
    else void openScreen('home', {})
  }

  setTitle(title: string): void {
    this.title = title
    this.drawHeader()
  }

  /** A page whose content goes up to the edge, like the sign-in, has its title spoken only. */
  showHeader(shown: boolean): void {
    this.header.classList.toggle('spoken', !shown)
    this.setSize('--header', shown ? undefined : 0)
  }

  /** The action on the right. */
  setHeader(content: Content): void {
    this.setHeaderAt(content, 1)
  }

  /** Null gives the place back to the frame: the way back on the left, the title in the middle. An empty text keeps it empty. */
  setHeaderAt(content: Content, place: Place): void {
    this.columns[place] = content
    this.drawHeader()
  }

  private comeForward(): void {
    bringForward(this)
    this.nameWindow()
    this.takeFocus()
  }

  /** The signed-in user's picture, which opens his panel. */
  setUserInfoWidget(picture: Content, open: (press: Event) => void): void {
    this.setHeader(html`<button class="button" @click=${open}>${picture}<span class="spoken">${text.user}</span></button>`)
  }

  /** The row under the header; it hides while the user scrolls down. Null takes it away. */
  addSubHeader(content: Content): void {
    if (content === null) this.subHeader.remove()
    else if (!this.subHeader.parentNode) this.header.after(this.subHeader)
    render(content, this.subHeader)
    if (content === null) this.setSize('--subheader', undefined)
  }

  setFooter(content: Content): void {
    if (content === null) this.footer.remove()
    else if (!this.footer.parentNode) this.element.append(this.footer) // put there anew, its buttons would lose the focus
    render(content === null ? null : html`<div class="footer">${content}</div>`, this.footer)
    this.setSize('--footer', content === null ? 0 : undefined)
  }

  private drawHeader(): void {
    const { 1: right, 2: left, 3: middle } = this.columns
    const columns = {
      1: right,
      2: left ?? (this.from ? standardButton(this, 'Back') : null),
      3: middle ?? html`<h1 class="titleLabel" tabindex="-1">${this.title}</h1>`,
    }
    render(html`<div class="header">${ZynColumnLayout.getLayout('three', columns)}</div>`, this.header)
    if (currentPage() === this) this.nameWindow()
  }

  /** The sign-in may turn a phone into a tablet, so the names are given each time. */
  private nameParts(): void {
    const isBeside = this.element.closest('.side') !== null
    // What stands beside the work has none: the work is meant.
    const isFurther = this.element.closest('.besideWork') !== null
    const names = isFurther ? [] : ids[isBeside ? 'besidePage' : onTablet() ? 'tablet' : 'phone']
    const parts = [this.header, this.subHeader, this.contents, this.footer]
    for (const [index, one] of parts.entries()) one.id = names[index] ?? ''
    // The window has one main part: the work.
    this.contents.role = isBeside ? null : 'main'
    this.nameWindow()
  }

  private nameWindow(): void {
    if (this.title) document.title = this.title
  }

  private setSize(name: string, pixels: number | undefined): void {
    const { style } = this.element
    const size = pixels === undefined ? '' : `${pixels}px`
    if (style.getPropertyValue(name) !== size) style.setProperty(name, size)
  }

  /** What stands below a bar begins there, however many lines the bar takes. */
  private measureBars(): void {
    const { header, subHeader } = this
    if (header.isConnected && !header.matches('.spoken')) this.setSize('--header', header.firstElementChild!.clientHeight)
    if (subHeader.isConnected) this.setSize('--subheader', subHeader.offsetHeight)
  }

  /** What moves when the user scrolls through the page. */
  protected scroller(): Element {
    return this.element.closest('.side') ?? document.scrollingElement ?? document.documentElement
  }

  private followUser(): void {
    const { header, subHeader, left } = this
    // Where the window scrolls and not a panel, the document hears of it.
    const scroller = this.element.closest('.side') ?? document
    left.addEventListener('abort', holdEntry(this))
    applyHeadRoomEffect(subHeader, [scroller], { tolerance: 5, offset: 100, until: left })
    keepFieldInSight(this.contents, left)
    const watch = new ResizeObserver(() => this.measureBars())
    watch.observe(header)
    watch.observe(subHeader)
    left.addEventListener('abort', () => watch.disconnect())
  }

  /** Screen readers go on from the title of the new page, or from where the user was; who types elsewhere isn't disturbed. */
  private takeFocus(): void {
    if (document.activeElement?.closest('.page')) return
    const find = (selector: string): Element | null => this.element.querySelector(selector)
    const back = this.focused?.isConnected && !this.focused.matches('input, select, textarea') // these would open the keyboard
    const target = back ? this.focused : ((this.entered ? null : find('[autofocus]')) ?? find('.titleLabel'))
    if (target instanceof HTMLElement) target.focus({ preventScroll: true })
  }
}
