/*
 * Shows one folder of the explorer's tree at a time and lets the user go down, go up or jump along
 * a path. `folder` holds the id on show; every move after loading ends in `show`, which sets it
 * and redraws, while `load` sets it directly. A path from outside waits in `wanted` until there is
 * a tree and is then used once. Scroll positions are noted on the way down and restored on the way
 * up.
 */
import { html, nothing } from 'lit'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import emptyFolder from 'lucide-static/icons/folder-open.svg?raw'
import mic from 'lucide-static/icons/mic.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { restButtons } from '../../../kit/restButtons.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { closeStrips } from '../../core/frame/gestures/rowGestures.ts'
import type { SwipeAction } from '../../core/frame/gestures/swipeStrips.ts'
import { openSection } from '../../core/frame/SectionPanel.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { openScreen, type Screens } from '../../core/screens.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'
import { MenuPanel } from './MenuPanel.ts'
import type { SwipeActions } from './MenuRow.ts'
import { findFolder, folderOf, type MenuTree, pathTo, top } from './menuTree.ts'
import { addRecord, canAdd, isFolder } from './openObject.ts'
import { ZynExpFeedGen } from './ZynExpFeedGen.ts'

/** All that the user may open in this application, folder by folder. */
export class ZynExplorerPanel extends MenuPanel<MenuTree> {
  /** The folder whose entries are shown. */
  private folder = top
  /** Where the user was in the folders above. */
  private readonly scrolledTo = new Map<string, number>()
  /** A path that waits for the tree, or for the page to be entered. */
  private wanted?: string

  constructor(from?: WallToWallPanel) {
    super(frame.explorer, 'Explorer', from)
  }

  /**
   * The waiting path is taken before the tree is handed on, so that drawing starts in the right
   * folder. If no tree comes, the path keeps waiting; if no path waits, a reload stays in the same
   * folder.
   */
  protected async load(): Promise<MenuTree | undefined> {
    const tree = await ZynExpFeedGen.getTree()
    if (tree) this.folder = this.takePath(tree)
    return tree
  }

  protected drawMenu(tree: MenuTree): Content {
    this.addSubHeader(this.folder === top ? null : this.drawPath(tree))
    // Each folder of the tree has a list, even an empty one. The fallback is for an id that this
    // tree lacks, say after a reload; it is drawn as empty.
    const entries = tree.levels.get(this.folder) ?? []
    if (entries.length) return this.drawRows(entries)
    return html`<div class="empty">${icon(emptyFolder)}<strong>${text.noEntries}</strong><span>${text.noEntriesHint}</span></div>`
  }

  private drawPath(tree: MenuTree): Content {
    // The path ends with the folder itself, which is taken off and drawn as plain text. For
    // "SFA.1.10.2.0.0" the links left are "SFA.1.0.0.0.0" and "SFA.1.10.0.0.0".
    const folders = pathTo(tree, this.folder)
    const current = folders.pop()
    const link = (label: Content, open: () => void, name?: string, id?: string) => html`<a
      href="#"
      id=${id ?? nothing}
      class=${id ? 'slideTopback icon-back' : nothing}
      aria-label=${name ?? nothing}
      @click=${(event: Event) => {
        event.preventDefault()
        open()
      }}
      >${label}</a
    >`
    return html`<nav class="path" id="pathHtmlPanel" aria-label=${text.path}>
      ${link(icon(arrowLeft), () => this.goBack(), frame.back, this.folder)}
      ${folders.map(({ id, title }) => html`${link(title, () => this.goUp(id))}${icon(chevron)}`)}
      <b tabindex="-1">${current?.title}</b>
    </nav>`
  }

  override enter(): void {
    super.enter()
    this.followPath()
  }

  /** Opens the folder that a path names; without one, the top. */
  redirect(path: string): void {
    // A later path replaces one that still waits. On a page that isn't connected it stays until
    // `enter` or `load` takes it.
    this.wanted = path
    if (this.element.isConnected) this.followPath()
  }

  /** Shows a folder, from its first entry on. */
  NextFeed(menuId: string): void {
    // Must be read before `show`, which changes both the folder and the scroll position.
    this.scrolledTo.set(this.folder, this.scroller().scrollTop)
    this.show(menuId, 0)
    this.element.querySelector<HTMLElement>('.path b')?.focus({ preventScroll: true })
  }

  /** Shows the folder above, and gives its id. */
  goBack(): string {
    return this.goUp(this.menu ? folderOf(this.menu, this.folder) : top)
  }

  /**
   * Inside the tree this climbs one folder; the inherited step back is for the top alone.
   */
  override back(): void {
    if (this.folder === top) super.back()
    else this.goBack()
  }

  protected override openEntry(entry: ExplorerMenuEntry): void {
    if (isFolder(entry)) this.NextFeed(entry.id)
    else super.openEntry(entry)
  }

  protected override swipeActions(entry: ExplorerMenuEntry): SwipeActions | undefined {
    if (isFolder(entry)) return undefined
    const button = (title: string, drawing: string, color: string, open: () => Promise<void>): SwipeAction => {
      const run = (): void => {
        closeStrips()
        void open()
      }
      return { text: title, icon: icon(drawing), color, run }
    }
    const speak = (): Promise<void> => openScreen('assistant', { listens: true }, this)
    const add = (): Promise<void> => addRecord(entry, this)
    return {
      left: [button(text.voiceCommand, mic, 'linear-gradient(-45deg,#7bc6ff,#68beff 50%)', speak)],
      right: canAdd(entry) ? [button(text.add, plus, 'linear-gradient(-45deg,#5fdeb2,#38c796 50%)', add)] : [],
    }
  }

  /** A folder further up is as the user left it. */
  private goUp(menuId: string): string {
    // Both are read before `show` changes `this.folder`. From "SFA.1.10.2.0.0" to the top, `left`
    // is "SFA.1.0.0.0.0", the one folder on the path that lies directly in the target, and its row
    // gets the focus once it is drawn.
    const { menu, folder } = this
    const left = menu && pathTo(menu, folder).find(({ id }) => folderOf(menu, id) === menuId)
    this.show(menuId, this.scrolledTo.get(menuId) ?? 0)
    if (left) this.rowOf(left).focus()
    return menuId
  }

  private followPath(): void {
    // Without a tree the path isn't taken, so `load` still finds it. A path to the folder already
    // shown moves nothing.
    const folder = this.menu ? this.takePath(this.menu) : this.folder
    if (folder !== this.folder) this.NextFeed(folder)
  }

  /** Where a path leads that has been waiting; else the user stays where he is. */
  private takePath(tree: MenuTree): string {
    // Compared with undefined, because an empty path is a real one: it leads to the top.
    const path = this.wanted
    this.wanted = undefined
    return path === undefined ? this.folder : findFolder(tree, path)
  }

  /**
   * The folder is set first, since drawing reads it, and the scroll position last, since it needs
   * the new rows in place.
   */
  private show(menuId: string, scrollTop: number): void {
    this.folder = menuId
    this.refresh()
    restButtons(this.element)
    this.scroller().scrollTop = scrollTop
    // The browser stops at the end, so a long path shows its last folder.
    this.element.querySelector('.path')?.scrollTo({ left: 9999 })
  }
}

/**
 * An empty `menu` for a page that isn't connected is not passed on: the page keeps its folder.
 */
export function open(from: WallToWallPanel | undefined, { menu = '' }: Screens['explorer']): ZynExplorerPanel {
  const page = openSection('M_ZynExplorer', from, (below) => new ZynExplorerPanel(below))
  // Who taps the section in which he is wants to go to its beginning.
  if (menu || page.element.isConnected) page.redirect(menu)
  return page
}
