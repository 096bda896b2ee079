/*
 * Shows the user's favourites as rows, or a way to the explorer where the list is empty. The base
 * class asks `load` for the entries and hands what comes to `drawMenu`, while a tap on a row
 * arrives in `openEntry`.
 */
import { html } from 'lit'
import star from 'lucide-static/icons/star.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { openSection } from '../../core/frame/SectionPanel.ts'
import { enterSection } from '../../core/frame/sections.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'
import { MenuPanel } from './MenuPanel.ts'
import { isFolder } from './openObject.ts'
import { ZynMobFvrtGridGen } from './ZynMobFvrtGridGen.ts'

/** The user's short list of what the explorer has. */
export class FavouritePanel extends MenuPanel<ExplorerMenuEntry[]> {
  constructor(from?: WallToWallPanel) {
    super(frame.favourite, 'Favourite', from)
  }

  /**
   * Undefined counts as a failure in the base class, which then offers to try again. It may call
   * this twice in a row, when the network returns during the first wait.
   */
  protected async load(): Promise<ExplorerMenuEntry[] | undefined> {
    const found = await ZynMobFvrtGridGen.getFavourites()
    if (!found && !isOnline()) void ZynAlert.showAlert(text.notConfigured)
    return found
  }

  /**
   * A folder is shown by the explorer, begun at the folder's own id.
   */
  protected override openEntry(entry: ExplorerMenuEntry): void {
    if (isFolder(entry)) void enterSection('Explorer', this, { menu: entry.id })
    else super.openEntry(entry)
  }

  /**
   * An empty array is still a menu, so it comes here and not to the failure.
   */
  protected drawMenu(entries: ExplorerMenuEntry[]): Content {
    if (entries.length) return this.drawRows(entries)
    return html`<div class="empty">
      ${icon(star)}<strong>${text.noFavourites}</strong>
      <button class="button primary" @click=${() => enterSection('Explorer', this)}>${text.showAll}</button>
    </div>`
  }
}

export const open = (from: WallToWallPanel | undefined): FavouritePanel =>
  openSection('M_Favourite', from, (below) => new FavouritePanel(below))
