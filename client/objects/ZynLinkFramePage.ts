import { html, nothing } from 'lit'
import { findNetworkProblem, tellNetworkProblem } from '../core/gates.ts'
import type { Screens } from '../core/screens.ts'
import { session } from '../core/session.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'

/** A whole web address, or a path below the server; anything else loads nothing. */
const frameAddress = (address: string): string | undefined =>
  address.startsWith('/') ? session.server.hostUrl + address : /^https?:\/\//i.exec(address)?.input

/** A page of the server, inside the client. */
class ZynLinkFramePage extends WallToWallPanel {
  constructor(
    from: WallToWallPanel | undefined,
    private readonly what: Screens['linkFrame'],
  ) {
    super(what.title, from)
  }

  protected draw(): Content {
    return html`<iframe class="htmlViewFrameStyle" title=${this.title} src=${frameAddress(this.what.address) ?? nothing}></iframe>`
  }
}

/** Without a network there is nothing to show. */
export async function open(from: WallToWallPanel | undefined, what: Screens['linkFrame']): Promise<WallToWallPanel | undefined> {
  const problem = await findNetworkProblem()
  if (!problem) return new ZynLinkFramePage(from, what)
  await tellNetworkProblem(problem)
  return undefined
}
