import { html, nothing, render, type TemplateResult } from 'lit'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { applyHeadRoomEffect } from '../../../kit/headroom.ts'
import { icon } from '../../../kit/icon.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { within } from '../../../kit/within.ts'
import { enterSection, getOptionEntries, type Section } from '../../core/frame/sections.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { slideLogo } from '../../device/files/images.ts'
import { userImage } from '../../device/files/userImage.ts'
import { openObject } from '../../feeds/menus/openObject.ts'
import { descriptionOf } from '../connections/StoredConnection.ts'
import { signIn } from '../signIn.ts'
import { changeSite } from '../workplace/SitesPage.ts'
import { setNewApplicationInfo } from '../workplace/switchApplication.ts'
import { WorkplaceList } from '../workplace/WorkplaceList.ts'
import { MenuEntries } from './MenuEntries.ts'
import { onSwipeAway } from './swipeAway.ts'

/** The sections at the foot of the menu, each with the word that takes it from a user. */
const denials = new Map<Section['name'], string>([
  ['Workflow', 'W:NO'],
  ['Dashboard', 'D:NO'],
  ['Social', 'S:NO'],
])

/** `features`: what the server says of the user, "~" between the words. */
export function createFooterOptions(features: string): Section[] {
  const words = readList(features.toUpperCase(), '~')
  return getOptionEntries().filter(({ name }) => denials.has(name) && !words.includes(denials.get(name) ?? ''))
}

/** How long the entries stand there at most without what belongs below them, in milliseconds. */
const longestAlone = 2000

/** The company's picture. Where the server has none it takes no room. */
function drawLogo(): HTMLElement {
  const picture = Object.assign(new Image(), { className: 'logo', alt: '', hidden: true })
  picture.addEventListener('load', () => {
    picture.hidden = false
  })
  void slideLogo().then((address) => {
    if (address) picture.src = address
  })
  return picture
}

/** Slides in over a first page: who is signed in, what he may open, and where else he may work. */
export class ZynSlideMenuPanel {
  private readonly element = document.createElement('div')
  private readonly entries = new MenuEntries((entry) =>
    this.leadTo((page) => {
      session.currentContext = 'Explorer'
      void openObject(entry, page)
    }),
  )
  private readonly workplaces = new WorkplaceList({
    openApplication: (application, connection) => this.leadTo(() => setNewApplicationInfo(application, connection)),
    openSite: (site) => this.leadTo(() => changeSite(site)),
  })
  private page?: WallToWallPanel
  private isFilled = false
  private shown = new AbortController()

  constructor() {
    const { userID, userName, empName } = session.user
    Object.assign(this.element, {
      id: `zynSlideMenuPopupPnl-${userID}`,
      className: 'menuSlidePopupPanel',
      role: 'dialog',
      ariaLabel: frame.menu,
    })
    render(
      html`<div id="topHpnl" class="topOuterPnl">
          ${drawLogo()}
          <span id="topIcon" class="topIconPnl">${userImage()}</span>
          <strong id="topTitle">${empName || userName || userID}</strong>
          <small>${descriptionOf(signIn.record) || session.application.conApplNm}</small>
        </div>
        <div id="middleHpnlOuter">${this.entries.element}${this.workplaces.element}</div>
        ${this.drawFooter()}`,
      this.element,
    )
    onSwipeAway(this.element, () => void this.slideOut())
  }

  show(page: WallToWallPanel): void {
    this.hide()
    this.page = page
    this.shown = new AbortController()
    const { signal } = this.shown
    openPopup(this.element, { glass: 'menuSlidePopupPanelGlass', dismiss: () => void this.slideOut(), outside: true, until: signal })
    page.left.addEventListener('abort', () => this.hide(), { signal })
    const top = this.element.querySelector<HTMLElement>('#topHpnl')!
    top.classList.remove('slideUp') // however far he had scrolled, he begins at the top again
    applyHeadRoomEffect(top, [this.element], { tolerance: 5, offset: 100, until: signal })
    watchNetwork(() => this.followNetwork(), signal)
    void this.fill()
  }

  hide(): void {
    this.shown.abort()
  }

  private async fill(): Promise<void> {
    const filled = Promise.all([this.entries.show(), this.workplaces.show()])
    // What stands below the entries comes with them: it would jump away from under a finger.
    this.workplaces.element.hidden = !this.isFilled
    await within(longestAlone, filled).catch(() => {})
    this.workplaces.element.hidden = false
    this.isFilled = true
    await filled
    // The server has dropped the session: the user stands before the login screen.
    if (!this.page?.element.isConnected) this.hide()
  }

  /** What is missing is asked for when there is a network again, not when it goes. */
  private followNetwork(): void {
    if (isOnline()) return void this.fill()
    this.entries.draw()
    this.workplaces.draw()
  }

  /** The menu goes first: what the entry opens has the user. */
  private leadTo(open: (page: WallToWallPanel) => unknown): void {
    this.hide()
    if (this.page) open(this.page)
  }

  private async slideOut(): Promise<void> {
    const { element, shown } = this
    element.classList.add('leaving')
    await Promise.allSettled(element.getAnimations().map(({ finished }) => finished))
    element.classList.remove('leaving')
    shown.abort()
  }

  private drawFooter(): TemplateResult | typeof nothing {
    const sections = createFooterOptions(session.user.features)
    if (!sections.length) return nothing
    const open = (event: Event, name: string): void => {
      event.preventDefault()
      this.leadTo((page) => enterSection(name, page))
    }
    return html`<nav class="navigationFooter" aria-label=${frame.sections}>
      ${sections.map(
        ({ name, title, style, drawing }) =>
          html`<a href="#" id="Panel-${name}" class="menuOptionsPanel ${style}Slide" @click=${(event: Event) => open(event, name)}>${icon(drawing)}${title}</a>`,
      )}
    </nav>`
  }
}

/** One for each user and place of work. */
const menu = ofUser(
  () => new ZynSlideMenuPanel(),
  (gone) => gone.hide(),
)

export function open(from: WallToWallPanel | undefined): undefined {
  if (from) menu().show(from)
}
