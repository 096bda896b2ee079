import { type BrowserEvent, InAppBrowser } from '../bridges/phone/inAppBrowser.ts'
import { hideStatusBar } from '../bridges/phone/statusBar.ts'
import { page } from './window.ts'

/** Opens a page over the client; with the toolbar flag "false" it has the whole screen. */
export function inAppBrow(url: string, toolbarFlag?: string): void {
  const wholeScreen = toolbarFlag === 'false'
  if (wholeScreen) hideStatusBar(true)
  const browser = new InAppBrowser(url.includes(' ') ? encodeURI(url) : url, wholeScreen ? 'location=no,toolbar=no' : 'location=no')
  browser.addEventListener('loadstart', iabLoadStart)
  browser.addEventListener('exit', iabClose)
  page.iabRef = browser
}

/** A presentation ends by loading this page: there is no toolbar to close it with. */
function iabLoadStart({ url = '' }: BrowserEvent): void {
  if (url.includes('ClosePresentation.html')) page.iabRef?.close()
}

/** However it was closed; the back button does it too. */
function iabClose(): void {
  page.iabRef?.removeEventListener('loadstart')
  page.iabRef?.removeEventListener('exit')
  page.iabRef = null
  hideStatusBar(false)
}
