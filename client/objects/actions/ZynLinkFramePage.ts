/*
 * Shows a server page in an iframe, once the network and the user's session have been checked.
 * `open` makes these checks first and creates the page only when both succeed. After each load the
 * frame is searched for a refusal, and if there is one, a failure message with a way to try again
 * takes the frame's place.
 */
import { html, nothing } from 'lit'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import { refusalIn } from '../../core/frame/serverFrame.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { serverPage } from '../../core/requests/address.ts'
import { findNetworkProblem, tellNetworkProblem } from '../../core/requests/gates.ts'
import { whyNoAnswer } from '../../core/requests/refusalMessage.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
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
    // Trying again clears the refusal, so the next drawing has the iframe once more and loads the
    // address anew.
    if (this.#refused) return drawFailure(this.#refused, () => this.#show(''))
    const address = serverPage(this.what.address) ?? nothing
    return html`<iframe class="htmlViewFrameStyle" title=${this.title} src=${address} @load=${this.#look}></iframe>`
  }

  /**
   * An arrow function, so that `this` is the page when the frame's load event calls it.
   */
  #look = ({ currentTarget }: Event): void => {
    const refused = refusalIn(currentTarget as HTMLIFrameElement)
    if (refused) this.#show(refused)
  }

  #show(refused: string): void {
    this.#refused = refused
    this.refresh()
  }
}

/** Without a network there is nothing to show, and where another user has signed in the server would send his page. */
export async function open(from: WallToWallPanel | undefined, what: Screens['linkFrame']): Promise<WallToWallPanel | undefined> {
  const problem = await findNetworkProblem()
  // With a network problem the server isn't asked at all. Any standing other than "known" and "no
  // answer" ends in undefined without a message from here.
  const standing = problem ? 'no answer' : await enterServer()
  if (standing === 'known') return new ZynLinkFramePage(from, what)
  if (standing === 'no answer') await tellNetworkProblem(problem ?? whyNoAnswer())
  return undefined
}
