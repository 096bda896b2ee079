import { debug } from '../../../kit/log.ts'
import { openPages } from '../../core/frame/pages.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { GivenSearch, MenuEntry, Screens } from '../../core/screens.ts'
import { ZynHomePage } from './ZynHomePage.ts'

/** The page of an object that was opened from a menu or a link: it shows the object's feed. */
export class ZynLinkContainer extends WallToWallPanel {
  readonly feed: ZynHomePage
  #isEntered = false

  constructor(
    owner: WallToWallPanel | undefined,
    readonly entry: MenuEntry,
    search?: GivenSearch,
  ) {
    super(entry.title, owner)
    debug(`Link Value from ZynCommonUtils::[ ${entry.id} ]`)
    this.feed = new ZynHomePage(this, entry, search)
    void this.feed.viewData()
  }

  /** Whoever comes back, also after signing in anew, needn't ask for what was missing. */
  override enter(): void {
    if (openPages().some(({ isNew }) => isNew)) this.feed.endChoice()
    super.enter()
    this.feed.retry()
    this.#bringKeys()
  }

  /** Whoever has opened it by keys in the menu of a tablet goes on here, not behind all that the menu has. */
  #bringKeys(): void {
    const before = document.activeElement
    if (this.#isEntered || before?.matches('input, select, textarea, [contenteditable]')) return
    this.#isEntered = true
    if (!this.element.contains(before)) this.element.querySelector<HTMLElement>('.titleLabel')?.focus({ preventScroll: true })
  }

  override cover(): void {
    this.feed.covered()
    super.cover()
  }

  override get makesWay(): boolean {
    return true
  }

  protected draw(): Content {
    return this.feed.draw()
  }
}

export const open = (from: WallToWallPanel | undefined, { object, search }: Screens['feed']): ZynLinkContainer =>
  new ZynLinkContainer(from, object, search)
