import { session } from '../client/core/session.ts'
import { readSettings } from '../client/core/settings.ts'

/** For tests: the page is the one that a phone starts with, and the client has read it. */
export function openStartPage(): void {
  document.body.innerHTML = '<span id="callerInterface">MOBILE</span>'
  session.page = readSettings()
}
