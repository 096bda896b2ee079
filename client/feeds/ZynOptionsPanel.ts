import { html } from 'lit'
import { session } from '../core/session.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'

/** The first page after the sign-in: the sections of the application. */
export class ZynOptionsPanel extends WallToWallPanel {
  protected draw(): Content {
    return html`<p class="empty">${session.application.title}</p>`
  }
}

export const open = (from: WallToWallPanel | undefined): ZynOptionsPanel => new ZynOptionsPanel(session.application.title, from)
