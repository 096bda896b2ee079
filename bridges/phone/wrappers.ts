import { errorText } from '../../kit/log.ts'
import { listenToPhone } from './bridge.ts'

type Heard = (answer: unknown) => void
type Wrapper = (...given: never[]) => void

interface Method {
  service: string
  action: string
  /** The arguments in their order: callbacks, "value" for each that goes into the plugin's list, "list" for one that is the list itself. */
  takes: string
  /** The plugin's list where the caller gives none. */
  sends?: unknown[]
  /** Failures reach the success callback too. */
  onlySuccess?: boolean
  /** The name under which the console reports a callback that is no function; the phone isn't called then. Without a name it is called. */
  checks?: string
}

const ok = 'ok fail'
const silent: Heard = () => {}

function forward({ service, action, takes, sends = [], onlySuccess, checks }: Method): (...given: unknown[]) => void {
  const places = takes.split(' ')
  return (...given) => {
    const argumentsAs = (kind: string): unknown[] => given.filter((_, place) => places[place] === kind)
    const heardBy = ([callback]: unknown[]): Heard => (typeof callback === 'function' ? (callback as Heard) : silent)
    const [success, failure] = [argumentsAs('ok'), argumentsAs('fail')]
    if (checks && failure[0] != null && typeof failure[0] !== 'function')
      return console.log(`${checks} failure: failure parameter not a function`)
    if (checks && typeof success[0] !== 'function') return console.log(`${checks} failure: success callback parameter must be a function`)
    const [list = places.includes('value') ? argumentsAs('value') : sends] = argumentsAs('list')
    listenToPhone(service, action, list as unknown[], heardBy(success), heardBy(onlySuccess ? success : failure))
  }
}

/** Of a file, which its address names; further parameters may be left out. */
function ofFile(service: string, action: string): Wrapper {
  const send = forward({ service, action, takes: 'value value ok fail' })
  return (address: string, ...rest: unknown[]) => send(address, ...(rest.length > 2 ? rest : [{}, ...rest]))
}

/** Without a path there is nothing to do. */
function ofPath(action: string): Wrapper {
  const send = forward({ service: 'Safe', action, takes: 'value value ok fail' })
  return (path?: string, ...rest: unknown[]) => {
    if (path) send(path, ...rest)
  }
}

/** Refuses callbacks that are none. */
const checked = (service: string, action: string, more: Partial<Method> = {}): Method => ({
  service,
  action,
  takes: 'ok fail list',
  checks: `${service}.${action}`,
  ...more,
})

const gps = 'GpsTracking'
const push = 'PushToken'
const silentData = 'SilentNotificationSync'
const watch = 'WatchConnectivity'

/** The native plugins as page scripts and components call them: `plugins.appBandwith.checkBandwidth(ok, fail)`. */
const plugins = (say: (message: string) => void): Record<string, Record<string, Method | Wrapper>> => ({
  appBandwith: {
    checkBandwidth: { service: 'AppNetworkBandwidth', action: 'checkBandwidth', takes: ok },
    setNetworkOptionVal: { service: 'AppNetworkBandwidth', action: 'setNetworkOptionVal', takes: 'list' },
  },
  appExit: { openView: { service: 'ExitApp', action: 'openView', takes: 'list ok fail' } },
  btleConnection: {
    connect: { service: 'VideoPlayer', action: 'connect', takes: 'ok fail list' },
    disconnect: { service: 'VideoPlayer', action: 'disconnect', takes: 'ok fail value' },
  },
  checkAdvertise: { updateToggleValue: { service: 'CheckAdvertise', action: 'updateToggleValue', takes: 'ok fail value' } },
  deviceImei: { getDeviceIMEI: { service: 'DeviceDetails', action: 'getDeviceIMEI', takes: ok } },
  downloader: { downloadFile: ofFile('Downloader', 'downloadFile') },
  fileExistsCheck: {
    isFileExists: ofFile('FileExistsCheck', 'isFileExists'),
    dateCheck: { service: 'FileExistsCheck', action: 'dateCheck', takes: 'value value ok fail' },
    fileDelete: ofFile('FileExistsCheck', 'fileDelete'),
  },
  gpstracking: {
    enableGeoFencing: checked(gps, 'enableGeoFencing'),
    getGeoFenceRecords: checked(gps, 'getGeoFenceRecords'),
    getGPSStatus: checked(gps, 'getGPSStatus', { checks: 'getGPSStatus' }),
    removeGeoFenceRecord: checked(gps, 'removeGeoFenceRecord', { onlySuccess: true }),
    getCurrentLatLong: checked(gps, 'getCurrentLatLong', { onlySuccess: true }),
    showSettingsAlert: { service: gps, action: 'showSettingsAlert', takes: 'list ok fail', onlySuccess: true },
    setGPSEnforcedVal: { service: gps, action: 'setGPSEnforcedVal', takes: 'list' },
    showGPSSettings: { service: gps, action: 'showGPSSettings', takes: 'list ok fail' },
  },
  loginRedirect: { appResumeRedirect: { service: 'LoginRedirect', action: 'appResumeRedirect', takes: ok, sends: [''] } },
  logReader: { readFile: { service: 'ManageAttachementsLog', action: 'getLog', takes: 'value ok' } },
  MultipleFileSelector: { type: { service: 'ChooseFiles', action: 'select', takes: 'ok fail list' } },
  openARObject: { open: { service: 'ARObject', action: 'open', takes: 'ok fail list' } },
  pdfViewer: { showPdf: { service: 'PdfViewer', action: 'showPdf', takes: 'list' } },
  PresentationPlayer: {
    /** Shows a presentation, and tells a function of the page what of it was looked at. */
    play(flows: readonly string[], playerId: number, usage: string) {
      forward({ service: 'PresentationPlayer', action: 'play', takes: 'list' })([...flows, playerId, usage])
    },
    getIndexData: { service: 'PresentationPlayer', action: 'getIndexData', takes: 'list' },
  },
  privateInfo: { getPrivateInfo: { service: 'PrivateInfo', action: 'getPrivateInfo', takes: ok } },
  pushToken: {
    getToken(...given: unknown[]) {
      try {
        forward({ service: push, action: 'getToken', takes: 'ok fail list' })(...given)
      } catch (error) {
        say(` Exception :: pushToken : getToken  [${errorText(error)}]`)
      }
    },
    unregister: checked(push, 'unregister', { takes: ok }),
    setApplicationIconBadgeNumber(success: Heard, badge: number) {
      forward(checked(push, 'setApplicationIconBadgeNumber', { takes: 'ok list', onlySuccess: true }))(success, [{ badge }])
    },
  },
  safe: { encrypt: ofPath('encrypt'), decrypt: ofPath('decrypt') },
  showstatusbar: { hideStatusBar: { service: 'showhideStatusBarplugin', action: 'setStatusbarHidden', takes: 'value' } },
  silentNotificationSync: {
    getSilentData: checked(silentData, 'getSilentData'),
    removeSilentData: checked(silentData, 'removeSilentData', { onlySuccess: true }),
  },
  syncgeofence: {
    syncgeofence(action: string, data: unknown, ...callbacks: Heard[]) {
      const takes = action === 'deletegeofence' ? 'value ok fail' : 'list ok fail'
      forward({ service: 'SyncGeofence', action, takes })(data, ...callbacks)
    },
  },
  touchid: {
    authenticate: { service: 'TouchID', action: 'authenticate', takes: 'ok fail value' },
    checkSupport: { service: 'TouchID', action: 'availability', takes: ok, sends: [{}] },
  },
  unzipper: { extractZip: { service: 'UnzipPlugin', action: 'readContents', takes: 'value' } },
  userdetails: {
    getNumber: { service: 'UserDetails', action: 'number', takes: ok, sends: ['data'] },
    getEmail: { service: 'UserDetails', action: 'email', takes: ok, sends: ['data'] },
  },
  videoPlayer: { playfile: { service: 'VideoPlayer', action: 'playfile', takes: 'list ok fail' } },
  WatchPlugin: {
    isWatchConnected: { service: watch, action: 'deviceGetFileContents', takes: ok, sends: ['hello'] },
    shareCredentialForWatch: { service: watch, action: 'deviceGetFileContentsWithattachemnts', takes: 'list' },
  },
})

export const makeWrappers = (say: (message: string) => void): Record<string, Record<string, Wrapper>> =>
  Object.fromEntries(
    Object.entries(plugins(say)).map(([name, methods]) => [
      name,
      Object.fromEntries(Object.entries(methods).map(([method, how]) => [method, typeof how === 'function' ? how : forward(how)])),
    ]),
  )
