import { html } from 'lit'
import drawing from 'lucide-static/icons/menu.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { canOpen, openScreen } from '../screens.ts'
import { text } from '../texts.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

/** The first pages lead to the slide menu, on the left of their header. */
export function showMenu(page: WallToWallPanel): void {
  if (!canOpen('menu')) return
  const open = (): void => void openScreen('menu', {}, page)
  page.setHeaderAt(html`<button class="button" aria-label=${text.menu} aria-haspopup="dialog" @click=${open}>${icon(drawing)}</button>`, 2)
}
