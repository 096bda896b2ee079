import { hasPhone } from '../../bridges/phone/bridge.ts'
import { InAppBrowser } from '../../bridges/phone/inAppBrowser.ts'
import { hideStatusBar } from '../../bridges/phone/statusBar.ts'
import { debug } from '../../kit/log.ts'
import { page } from '../window.ts'

/**
 * Markup may name any address, and one that is a script would run here. Pages beside the start page are the client's own; on a phone they
 * are files, like others that nobody may open.
 */
function canOpen(address: string): boolean {
  const { protocol, href } = Object.assign(document.createElement('a'), { href: address })
  return /^https?:$/.test(protocol) || href.startsWith(new URL('.', location.href).href)
}

/** Opens a page over the client; with the toolbar flag "false" it has the whole screen. A client in a browser has it in a window beside. */
export function inAppBrow(url: string, toolbarFlag?: string): void {
  const address = url.includes(' ') ? encodeURI(url) : url
  if (!canOpen(address)) {
    debug(`inAppBrow: "${address}" is no address of a page.`)
    return
  }
  if (!hasPhone()) return void open(address, '_blank', 'noopener')
  const wholeScreen = toolbarFlag === 'false'
  if (wholeScreen) hideStatusBar(true)
  const browser = new InAppBrowser(address, wholeScreen ? 'location=no,toolbar=no' : 'location=no')
  page.iabRef = browser
  // A presentation ends by loading this page: there is no toolbar to close it with.
  browser.addEventListener('loadstart', ({ url = '' }) => url.includes('ClosePresentation.html') && browser.close())
  browser.addEventListener('exit', () => {
    // A link that was tapped twice has opened a second one, and that closes the first.
    if (page.iabRef !== browser) return
    page.iabRef = null
    hideStatusBar(false)
  })
}
