import { offerNamespace, offerStores } from '../../bridges/pages/window.ts'
import { hasPhone, whenDeviceReady } from '../../bridges/phone/bridge.ts'
import { offerCamera } from '../../bridges/phone/camera.ts'
import { offerPlugins } from '../../bridges/phone/window.ts'
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { hear } from '../../client/core/news.ts'
import { heldRequests } from '../../client/core/requests/heldRequests.ts'
import { session } from '../../client/core/session.ts'
import { readSettings } from '../../client/core/settings.ts'
import { ZynStorage } from '../../client/core/storage/ZynStorage.ts'
import { offerSockets } from '../../client/core/window.ts'
import { checkVersion } from '../../client/device/versionCheck.ts'
import { offerDeviceFunctions } from '../../client/device/window.ts'
import { offerCharts } from '../../client/reports/window.ts'
import { logged } from '../../kit/log.ts'
import { onPage } from '../../kit/window.ts'
import { hearWindowMessages } from '../entrances/windowMessages.ts'
import { offerClientFunctions, redirecting } from './clientFunctions.ts'
import { openMZModule } from './MZ.ts'

const tell =
  (what: string) =>
  (error: string): void =>
    void ZynAlert.showAlert(what + error)

/** The start of the main client, once a page. */
export const onModuleLoad = (): void => logged('ZynRIA', 'onModuleLoad', start, tell('ERROR: Error while starting application: '))

const say = (message: string): void => void ZynAlert.showAlert(message)

const openDirectly = async (): Promise<void> => (await import('../entrances/directAccess.ts')).openDirectly()

function start(): void {
  session.page = readSettings()
  session.hostedMode = session.page.hostedMode
  session.application.conApplNm = session.page.application
  ZynStorage.start()
  const waiting = document.getElementById('loadingMsg')
  if (waiting) waiting.textContent = 'Creating application list...'

  offerPlugins(say)
  offerCamera(say)
  offerDeviceFunctions()
  offerSockets()
  offerClientFunctions()
  offerNamespace()
  offerStores()
  offerCharts()
  hearWindowMessages()
  const isDirect = Boolean(document.getElementById('directAccess')?.textContent)
  if (!isDirect) {
    // Scripts may call from now on, and nobody is signed in yet.
    heldRequests.hold()
    onPage('onZynRIALoaded')?.()
  }

  whenDeviceReady(() => {
    const open = () => openMZModule(isDirect ? openDirectly : undefined)
    void logged('MZ', 'openMZModule', open, tell('Exception : MZ : openMZModule()'))
    if (isDirect || session.hostedMode || !hasPhone()) return
    void logged('ZynRIA', 'checkVersion', checkVersion)
    redirecting(({ getAppResumeRedirect }) => getAppResumeRedirect())
    hear('signed in', () => redirecting(({ resumePendingRedirect }) => resumePendingRedirect()), new AbortController().signal)
  })
}
