import { offer } from '../../kit/window.ts'
import { hasPhone, listenToPhone } from './bridge.ts'

interface Method {
  service: string
  action: string
  /** The arguments in their order: callbacks, "value" for each that goes into the plugin's list, "list" for one that is the list itself. */
  takes: string
  /** The plugin's list where the caller gives none. */
  sends?: unknown[]
  /** Failures reach the success callback too. */
  onlySuccess?: boolean
  /** How the console names the method when a callback is none. */
  name?: string
}

const ok = 'ok fail'
const gps = { service: 'GpsTracking', takes: 'ok fail list' }

/** The native plugins as page scripts and components call them: `plugins.appBandwith.checkBandwidth(ok, fail)`. */
const plugins: Record<string, Record<string, Method>> = {
  appBandwith: { checkBandwidth: { service: 'AppNetworkBandwidth', action: 'checkBandwidth', takes: ok } },
  appExit: { openView: { service: 'ExitApp', action: 'openView', takes: 'list ok fail' } },
  checkAdvertise: { updateToggleValue: { service: 'CheckAdvertise', action: 'updateToggleValue', takes: 'ok fail value' } },
  deviceImei: { getDeviceIMEI: { service: 'DeviceDetails', action: 'getDeviceIMEI', takes: ok } },
  gpstracking: {
    getGPSStatus: { ...gps, action: 'getGPSStatus', name: 'getGPSStatus' },
    getCurrentLatLong: { ...gps, action: 'getCurrentLatLong', onlySuccess: true },
    showGPSSettings: { ...gps, action: 'showGPSSettings', takes: 'list ok fail' },
  },
  loginRedirect: { appResumeRedirect: { service: 'LoginRedirect', action: 'appResumeRedirect', takes: ok, sends: [''] } },
  pdfViewer: { showPdf: { service: 'PdfViewer', action: 'showPdf', takes: 'list' } },
  privateInfo: { getPrivateInfo: { service: 'PrivateInfo', action: 'getPrivateInfo', takes: ok } },
  safe: {
    encrypt: { service: 'Safe', action: 'encrypt', takes: 'value value ok fail' },
    decrypt: { service: 'Safe', action: 'decrypt', takes: 'value value ok fail' },
  },
  showstatusbar: { hideStatusBar: { service: 'showhideStatusBarplugin', action: 'setStatusbarHidden', takes: 'value' } },
  silentNotificationSync: { getSilentData: { service: 'SilentNotificationSync', action: 'getSilentData', takes: 'ok fail list' } },
  userdetails: { getNumber: { service: 'UserDetails', action: 'number', takes: ok, sends: ['data'] } },
}

type Heard = (answer: unknown) => void
const silent: Heard = () => {}

function forward({
  service,
  action,
  takes,
  sends = [],
  onlySuccess,
  name = `${service}.${action}`,
}: Method): (...given: unknown[]) => void {
  const places = takes.split(' ')
  return (...given) => {
    const argumentsAs = (kind: string): unknown[] => given.filter((_, place) => places[place] === kind)
    const [failure = silent] = argumentsAs('fail')
    const [success = places.includes('ok') ? undefined : silent] = argumentsAs('ok')
    if (typeof failure !== 'function') return console.log(`${name} failure: failure parameter not a function`)
    if (typeof success !== 'function') return console.log(`${name} failure: success callback parameter must be a function`)
    const [list = places.includes('value') ? argumentsAs('value') : sends] = argumentsAs('list')
    listenToPhone(service, action, list as unknown[], success as Heard, (onlySuccess ? success : failure) as Heard)
  }
}

/** What the native side has put there itself stays. */
export function offerPlugins(): void {
  if (!hasPhone()) return
  const given = (window as { plugins?: object }).plugins
  const wrappers = Object.entries(plugins).map(([name, methods]) => [
    name,
    Object.fromEntries(Object.entries(methods).map(([method, how]) => [method, forward(how)])),
  ])
  offer({ plugins: { ...Object.fromEntries(wrappers), ...given } }, { scriptsOnly: true })
}

/** Where an Android phone lets the app keep its files, as the bridge names it. */
export const applicationStorage = (): string | undefined =>
  (window as { phoneBridge?: { file?: { applicationStorageDirectory?: string } } }).phoneBridge?.file?.applicationStorageDirectory
