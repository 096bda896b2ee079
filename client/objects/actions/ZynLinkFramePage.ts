import { html, nothing } from 'lit'
import { readRefusal } from '../../../wire/refusal.ts'
import { drawFailure } from '../../core/frame/drawEmpty.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { serverPage } from '../../core/requests/address.ts'
import { findNetworkProblem, tellNetworkProblem } from '../../core/requests/gates.ts'
import { refusalMessage, whyNoAnswer } from '../../core/requests/refusalMessage.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
import { sessionLost } from '../../core/requests/sessionCheck.ts'
import type { Screens } from '../../core/screens.ts'

/** A page of the server, inside the client. */
class ZynLinkFramePage extends WallToWallPanel {
  #refused = ''

  constructor(
    from: WallToWallPanel | undefined,
    private readonly what: Screens['linkFrame'],
  ) {
    super(what.title, from)
  }

  protected draw(): Content {
    if (this.#refused) return drawFailure(this.#refused, () => this.#show(''))
    const address = serverPage(this.what.address) ?? nothing
    return html`<iframe class="htmlViewFrameStyle" title=${this.title} src=${address} @load=${this.#look}></iframe>`
  }

  #look = ({ currentTarget }: Event): void => {
    const refusal = readRefusal(200, dataIn(currentTarget as HTMLIFrameElement))
    if (!refusal) return
    this.#show(refusalMessage(refusal))
    if (refusal.kind === 'signed out') void sessionLost()
  }

  #show(refused: string): void {
    this.#refused = refused
    this.refresh()
  }
}

/** What came in place of a page: a server refuses in its own code. Nothing where a page has come, or one of another machine, which nobody may look into. */
function dataIn({ contentDocument: page }: HTMLIFrameElement): string {
  if (!page || page.contentType.includes('html')) return ''
  return page instanceof XMLDocument || !page.body ? new XMLSerializer().serializeToString(page) : (page.body.textContent ?? '')
}

/** Without a network there is nothing to show, and where another user has signed in the server would send his page. */
export async function open(from: WallToWallPanel | undefined, what: Screens['linkFrame']): Promise<WallToWallPanel | undefined> {
  const problem = await findNetworkProblem()
  const standing = problem ? 'no answer' : await enterServer()
  if (standing === 'known') return new ZynLinkFramePage(from, what)
  if (standing === 'no answer') await tellNetworkProblem(problem ?? whyNoAnswer())
  return undefined
}
