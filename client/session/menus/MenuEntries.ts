/*
 * Draws two tabs, the favourites and the whole menu tree, with one folder of the tree open at a
 * time. The state is the tab, the folder and what has been loaded; `turnTo` changes the first two
 * and `show` then draws, loads what is missing and draws again. A tap on a folder stays in here,
 * while one on another entry goes to the callback of the owner. Rows are kept for as long as their
 * entries live.
 */
import { html, nothing, render } from 'lit'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { waitingRows } from '../../../kit/rows/waitingRows.ts'
import { shared } from '../../../kit/shared.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../core/texts.ts'
import { MenuRow } from '../../feeds/menus/MenuRow.ts'
import { folderOf, type MenuTree, top } from '../../feeds/menus/menuTree.ts'
import { isFolder } from '../../feeds/menus/openObject.ts'
import { ZynExpFeedGen } from '../../feeds/menus/ZynExpFeedGen.ts'
import { ZynMobFvrtGridGen } from '../../feeds/menus/ZynMobFvrtGridGen.ts'
import { text as menus } from '../../feeds/texts.ts'
import { text } from './texts.ts'

type Tab = 'favourites' | 'all'

/** What the user may open in his application: his favourites, or everything, folder by folder. */
export class MenuEntries {
  readonly element = document.createElement('div')
  private tab: Tab = 'favourites'
  private favourites?: readonly ExplorerMenuEntry[]
  private tree?: MenuTree
  private folder = top
  private isFailed = false
  /**
   * Keyed by the entry object itself: the same list drawn again gets its old rows back, and a
   * newly loaded one gets new rows.
   */
  private readonly rows = new WeakMap<ExplorerMenuEntry, MenuRow>()

  constructor(private readonly open: (entry: ExplorerMenuEntry) => void) {}

  /** Draws what is there, and asks for what is missing. */
  async show(): Promise<void> {
    // Cleared before drawing, so that a second try shows waiting rows in place of the failure.
    this.isFailed = false
    this.draw()
    // An empty list counts as present. Whoever comes back to favourites known to be empty
    // therefore stays there and reads that there are none, and is not sent on to everything again.
    if (this.entries()) return
    // Remembered from before the wait, because `this.tab` may be another one when the answer
    // comes.
    const { tab } = this
    await (tab === 'all' ? this.findTree() : this.findFavourites())
    if (tab !== this.tab) return // the user has gone on to the other one
    // Whoever has no favourites yet is shown everything.
    if (tab === 'favourites' && this.favourites?.length === 0) return this.turnTo('all')
    // Still nothing after loading means failure. This also holds for a folder of which the tree
    // has no level.
    this.isFailed = !this.entries()
    this.draw()
  }

  private readonly findTree = shared(async () => {
    this.tree = await ZynExpFeedGen.getTree()
  })

  private readonly findFavourites = shared(async () => {
    this.favourites = await ZynMobFvrtGridGen.getFavourites()
  })

  /**
   * Three cases that the drawing tells apart: `undefined` is not loaded, an empty list is loaded
   * without entries, and anything else is drawn.
   */
  private entries(): readonly ExplorerMenuEntry[] | undefined {
    return this.tab === 'favourites' ? this.favourites : this.tree?.levels.get(this.folder)
  }

  /**
   * Without a folder it goes to the top, so changing tabs never keeps the folder that was open.
   */
  private turnTo(tab: Tab, folder = top): Promise<void> {
    Object.assign(this, { tab, folder })
    return this.show()
  }

  draw(): void {
    const tab = (name: Tab, title: string, id?: string) => {
      // A tap on the open tab does nothing at the top. Inside a folder, a tap on "all" leads from
      // any depth straight back to the top.
      const isOpen = name === this.tab
      return html`<button
        id=${id ?? nothing}
        class=${isOpen ? 'btnSelect' : 'btnDeselect'}
        role="tab"
        aria-selected=${isOpen}
        @click=${() => (isOpen && this.folder === top ? undefined : this.turnTo(name))}
      >${title}</button>`
    }
    render(
      html`<div class="tabs" role="tablist">
          ${tab('favourites', text.favourites)}${tab('all', text.showAll, 'showAllBtnWidget_slidePanel')}
        </div>
        <div class="list" role="tabpanel" aria-busy=${!this.entries() && !this.isFailed}>${this.drawFolder()}${this.drawEntries()}</div>`,
      this.element,
    )
  }

  /** The way back to the folder above. */
  private drawFolder(): Content {
    // Reads the tree and not the tab; favourites get no way back because `turnTo` has set their
    // folder to the top.
    const { tree, folder } = this
    const open = tree?.folders.get(folder)
    if (!tree || !open) return null
    return html`<button class="row short" aria-label="${frame.back}: ${open.title}" @click=${() => this.turnTo('all', folderOf(tree, folder))}>
      ${icon(arrowLeft)}<span><strong>${open.title}</strong></span>
    </button>`
  }

  private drawEntries(): Content {
    // The order matters: entries first, then the empty list, then waiting, and failure last. With
    // no network the failure says that one is needed.
    const entries = this.entries()
    if (entries?.length) return html`${entries.map((entry) => this.rowOf(entry))}`
    if (entries) return html`<p class="empty">${menus.noEntries}</p>`
    if (!this.isFailed) return html`${waitingRows(3, { mark: 'mark square', isShort: true })}`
    return drawFailure(isOnline() ? menus.menuFailed : frame.needsNetwork, () => void this.show())
  }

  private rowOf(entry: ExplorerMenuEntry): HTMLElement {
    // A folder opens under "all" even when it was tapped among the favourites, since the levels
    // belong to the tree.
    const open = (): void => {
      if (isFolder(entry)) void this.turnTo('all', entry.id)
      else this.open(entry)
    }
    const row = this.rows.get(entry) ?? new MenuRow(entry, frame.menu, open)
    this.rows.set(entry, row)
    // Kept rows are refreshed at each drawing, which is how a change of network reaches them.
    row.refresh()
    return row.element
  }
}
