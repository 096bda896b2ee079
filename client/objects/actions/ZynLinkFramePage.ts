import { html, nothing } from 'lit'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { serverPage } from '../../core/requests/address.ts'
import { findNetworkProblem, tellNetworkProblem } from '../../core/requests/gates.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
import type { Screens } from '../../core/screens.ts'
import { text as frame } from '../../core/texts.ts'

/** A page of the server, inside the client. */
class ZynLinkFramePage extends WallToWallPanel {
  constructor(
    from: WallToWallPanel | undefined,
    private readonly what: Screens['linkFrame'],
  ) {
    super(what.title, from)
  }

  protected draw(): Content {
    return html`<iframe class="htmlViewFrameStyle" title=${this.title} src=${serverPage(this.what.address) ?? nothing}></iframe>`
  }
}

/** Without a network there is nothing to show, and where another user has signed in the server would send his page. */
export async function open(from: WallToWallPanel | undefined, what: Screens['linkFrame']): Promise<WallToWallPanel | undefined> {
  const problem = await findNetworkProblem()
  const standing = problem ? 'no answer' : await enterServer()
  if (standing === 'known') return new ZynLinkFramePage(from, what)
  if (standing === 'no answer') await tellNetworkProblem(problem ?? frame.noConnection)
  return undefined
}
