import { html, render } from 'lit'
import { isOnline } from '../../../bridges/phone/network.ts'
import { readRefusal } from '../../../wire/refusal.ts'
import { refusalMessage, whyNoAnswer } from '../requests/refusalMessage.ts'
import { enterServer, type Standing } from '../requests/serverSession.ts'
import { sessionLost } from '../requests/sessionCheck.ts'
import { drawFailure } from './lists/drawEmpty.ts'

/** Whether a frame can have a page now: without a network there is none, and where another user has signed in the server would send his. */
export const enterForFrame = async (manner?: Parameters<typeof enterServer>[0]): Promise<Standing> =>
  isOnline() ? enterServer(manner) : 'no answer'

interface Framed {
  /** The frame, with its address. */
  draw(): HTMLIFrameElement
  /** The page is another machine's, which sends it to everybody. */
  foreign?: boolean
  until: AbortSignal
}

/** Shows a page of the server in an element; where it doesn't come, why, and another try. */
export async function showServerPage(place: HTMLElement, framed: Framed): Promise<void> {
  const tell = (why: string): void => {
    render(
      drawFailure(why, () => void showServerPage(place, framed)),
      place,
    )
  }
  const standing = await enterForFrame(framed.foreign ? { sender: 'anybody' } : {})
  if (framed.until.aborted) return
  if (standing !== 'known') return tell(whyNoAnswer())
  const frame = framed.draw()
  frame.addEventListener('load', () => {
    const refused = refusalIn(frame)
    if (refused) tell(refused)
  })
  render(html`${frame}`, place)
}

/** Why the server has refused its page to a frame that has loaded. Nothing where the page is there. A lost session leads to the login. */
export function refusalIn(frame: HTMLIFrameElement): string | undefined {
  const refusal = readRefusal(200, dataIn(frame))
  if (refusal?.kind === 'signed out') void sessionLost()
  return refusal && refusalMessage(refusal)
}

/** What came in place of a page: a server refuses in its own code. Nothing where a page has come, or one of another machine, which nobody may look into. */
function dataIn({ contentDocument: page }: HTMLIFrameElement): string {
  if (!page || page.contentType.includes('html')) return ''
  return page instanceof XMLDocument || !page.body ? new XMLSerializer().serializeToString(page) : (page.body.textContent ?? '')
}
