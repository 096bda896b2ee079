import { html } from 'lit'
import circleUser from 'lucide-static/icons/circle-user.svg?raw'
import { icon } from '../../kit/icon.ts'
import { menuContainer } from '../core/pages.ts'
import { session } from '../core/session.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'
import { text } from './texts.ts'

/** The first page after the sign-in. */
export class ZynOptionsPanel extends WallToWallPanel {
  protected override parentContainer(): HTMLElement {
    return menuContainer()
  }

  protected draw(): Content {
    const { empName, userName, userID } = session.user
    return html`<div class="empty">
      ${icon(circleUser)}
      <strong>${text.welcome}, ${empName || userName || userID}</strong>
      <span>${text.sectionsToCome}</span>
    </div>`
  }
}

export const open = (from: WallToWallPanel | undefined): ZynOptionsPanel => new ZynOptionsPanel(session.application.title, from)
