/*
 * Starts the main client: `onModuleLoad` runs `start`, which fills the session, offers functions
 * to the page and leaves the rest until the device is ready.
 */
import { offerNamespace } from '../bridges/pages/window.ts'
import { hasPhone, whenDeviceReady } from '../bridges/phone/bridge.ts'
import { offerPlugins } from '../bridges/phone/window.ts'
import { session } from '../client/core/session.ts'
import { readSettings } from '../client/core/settings.ts'
import { offerSockets } from '../client/core/window.ts'
import { ZynAlert } from '../client/core/ZynAlert.ts'
import { ZynStorage } from '../client/core/ZynStorage.ts'
import { checkVersion } from '../client/device/versionCheck.ts'
import { logged } from '../kit/log.ts'
import { onPage } from '../kit/window.ts'
import { offerClientFunctions } from './clientFunctions.ts'
import { openMZModule } from './MZ.ts'
import { removeCSSFile } from './styleAndScriptInjector.ts'
import { hearWindowMessages } from './windowMessages.ts'

const tellUser = (error: string): Promise<void> => ZynAlert.showAlert(`ERROR: Error while starting application: ${error}`)

/** The start of the main client, once a page. */
export const onModuleLoad = (): void => logged('ZynRIA', 'onModuleLoad', start, tellUser)

function start(): void {
  // Comes first, as the next lines read from `session.page`.
  session.page = readSettings()
  session.hostedMode = session.page.hostedMode
  session.application.conApplNm = session.page.application
  ZynStorage.start()

  offerSockets()
  offerPlugins()
  offerClientFunctions()
  offerNamespace()
  hearWindowMessages()
  // Called after everything is offered, so that the page can use it at once.
  onPage('onZynRIALoaded')?.()

  whenDeviceReady(() => {
    removeCSSFile()
    void logged('MZ', 'openMZModule', openMZModule, tellUser)
    // The version check and the redirect after resuming are only for a phone outside hosted mode.
    if (session.hostedMode || !hasPhone()) return
    void logged('ZynRIA', 'checkVersion', checkVersion)
    void logged('ZynRIA', 'getAppResumeRedirect', async () => (await import('./redirects.ts')).getAppResumeRedirect())
  })
}
