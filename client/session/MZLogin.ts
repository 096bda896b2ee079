import { html } from 'lit'
import type { Screens } from '../core/screens.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'

export class MZLogin extends WallToWallPanel {
  protected draw(): Content {
    return html`<p>Login</p>`
  }
}

export const open = (from: WallToWallPanel | undefined, _what: Screens['login']): MZLogin => new MZLogin('', from)
