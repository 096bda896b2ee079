import { html } from 'lit'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { shared } from '../../../kit/shared.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { pageBelow } from '../../core/frame/besideMenu.ts'
import { drawFailure, drawWaiting } from '../../core/frame/lists/drawEmpty.ts'
import { SectionPanel } from '../../core/frame/SectionPanel.ts'
import type { Section } from '../../core/frame/sections.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../core/texts.ts'
import { showUser } from '../../device/showUser.ts'
import { text } from '../texts.ts'
import { MenuRow, type SwipeActions } from './MenuRow.ts'
import { openObject } from './openObject.ts'
import { drawWaitingEntries, followWaitingEntries } from './waitingEntries.ts'

/** A section with entries to tap. They are asked for when the user comes, until they are there. */
export abstract class MenuPanel<Menu> extends SectionPanel {
  protected menu?: Menu
  private isFailed = false
  private readonly rows = new Map<ExplorerMenuEntry, MenuRow>()

  constructor(title: string, section: Section['name'], from?: WallToWallPanel) {
    super(title, section, from)
    watchNetwork(() => this.followNetwork(), this.left)
    followWaitingEntries(this)
    showUser(this)
  }

  protected abstract load(): Promise<Menu | undefined>
  protected abstract drawMenu(menu: Menu): Content

  override enter(): void {
    super.enter()
    this.look()
  }

  protected draw(): Content {
    return html`${drawWaitingEntries(() => pageBelow(this))}${this.drawState()}`
  }

  private drawState(): Content {
    if (this.menu) return this.drawMenu(this.menu)
    if (!this.isFailed) return drawWaiting(8, { mark: 'mark square', isShort: true })
    return drawFailure(isOnline() ? text.menuFailed : frame.needsNetwork, () => this.look())
  }

  protected drawRows(entries: readonly ExplorerMenuEntry[]): Content {
    return html`<div class="list">${entries.map((entry) => this.rowOf(entry).element)}</div>`
  }

  /** What a tap leads to. */
  protected openEntry(entry: ExplorerMenuEntry): void {
    void openObject(entry, this)
  }

  /** The buttons on the sides of a row, where it has any. */
  protected swipeActions(_entry: ExplorerMenuEntry): SwipeActions | undefined {
    return undefined
  }

  protected rowOf(entry: ExplorerMenuEntry): MenuRow {
    const known = this.rows.get(entry)
    known?.refresh()
    const row = known ?? new MenuRow(entry, this.title, () => this.openEntry(entry), this.swipeActions(entry))
    this.rows.set(entry, row)
    return row
  }

  /** A menu that the user doesn't see waits until he comes: what goes wrong would be told to him over other pages. */
  private followNetwork(): void {
    if (!this.element.isConnected) return
    if (this.menu) this.refresh()
    else if (isOnline()) this.look()
  }

  private look(): void {
    if (!this.menu) void this.fetchMenu()
  }

  private readonly fetchMenu = shared(async () => {
    this.isFailed = false
    this.refresh()
    const wasOnline = isOnline()
    this.menu = await this.load()
    // The network may have come back while the user was reading that there is none.
    if (!this.menu && !wasOnline && isOnline()) this.menu = await this.load()
    this.isFailed = !this.menu
    if (!this.left.aborted) this.refresh()
  })
}
