import { expect, test, vi } from 'vitest'
import { phone } from '../../standin/phone/phone.ts'
import { getVersionNumber } from './appVersion.ts'
import { offerCamera } from './camera.ts'
import { readNativeDetails } from './privateInfo.ts'
import { offerPlugins } from './window.ts'

type Wrapper = (...given: unknown[]) => void
const page = window as unknown as { plugins: Record<string, Record<string, Wrapper>>; [name: string]: unknown }
const native = { updateToggleValue: vi.fn() }
page.plugins = { checkAdvertise: native }
const said: string[] = []
const say = (message: string): void => void said.push(message)
offerPlugins(say)
offerCamera(say)
const { plugins } = page

test('a plugin that the native side has put on the page stays', () => {
  expect(plugins.checkAdvertise).toBe(native)
})

const [ok, fail] = [vi.fn(), vi.fn()]
const list = ['list']
const object = { of: 'parameters' }
/** What a page script calls, with what, the service and action that this reaches, the list that arrives there, and who hears of a failure. */
const calls: [plugin: string, method: string, given: unknown[], service: string, action: string, list: unknown[], failure?: typeof ok][] = [
  ['fileExistsCheck', 'isFileExists', ['a.pdf', object, ok, fail], 'FileExistsCheck', 'isFileExists', ['a.pdf', object], fail],
  ['fileExistsCheck', 'isFileExists', ['a.pdf', ok, fail], 'FileExistsCheck', 'isFileExists', ['a.pdf', {}], fail],
  ['fileExistsCheck', 'dateCheck', ['a.pdf', '01-Jan-2027', ok, fail], 'FileExistsCheck', 'dateCheck', ['a.pdf', '01-Jan-2027'], fail],
  ['fileExistsCheck', 'fileDelete', ['a.pdf', ok, fail], 'FileExistsCheck', 'fileDelete', ['a.pdf', {}], fail],
  ['appBandwith', 'checkBandwidth', [ok, fail], 'AppNetworkBandwidth', 'checkBandwidth', [], fail],
  ['appBandwith', 'setNetworkOptionVal', [list], 'AppNetworkBandwidth', 'setNetworkOptionVal', list],
  ['btleConnection', 'connect', [ok, fail, list], 'VideoPlayer', 'connect', list, fail],
  ['btleConnection', 'disconnect', [ok, fail, 'data'], 'VideoPlayer', 'disconnect', ['data'], fail],
  ['deviceImei', 'getDeviceIMEI', [ok, fail], 'DeviceDetails', 'getDeviceIMEI', [], fail],
  ['downloader', 'downloadFile', ['a.pdf', object, ok, fail], 'Downloader', 'downloadFile', ['a.pdf', object], fail],
  ['appExit', 'openView', [list, ok, fail], 'ExitApp', 'openView', list, fail],
  ['logReader', 'readFile', ['log', ok], 'ManageAttachementsLog', 'getLog', ['log']],
  ['unzipper', 'extractZip', ['a.zip'], 'UnzipPlugin', 'readContents', ['a.zip']],
  ['gpstracking', 'enableGeoFencing', [ok, fail, list], 'GpsTracking', 'enableGeoFencing', list, fail],
  ['gpstracking', 'getGeoFenceRecords', [ok, fail, list], 'GpsTracking', 'getGeoFenceRecords', list, fail],
  ['gpstracking', 'getGPSStatus', [ok, fail, list], 'GpsTracking', 'getGPSStatus', list, fail],
  ['gpstracking', 'removeGeoFenceRecord', [ok, fail, list], 'GpsTracking', 'removeGeoFenceRecord', list, ok],
  ['gpstracking', 'getCurrentLatLong', [ok, fail, list], 'GpsTracking', 'getCurrentLatLong', list, ok],
  ['gpstracking', 'showSettingsAlert', [list, ok, fail], 'GpsTracking', 'showSettingsAlert', list, ok],
  ['gpstracking', 'setGPSEnforcedVal', [list], 'GpsTracking', 'setGPSEnforcedVal', list],
  ['gpstracking', 'showGPSSettings', [list, ok, fail], 'GpsTracking', 'showGPSSettings', list, fail],
  ['loginRedirect', 'appResumeRedirect', [ok, fail], 'LoginRedirect', 'appResumeRedirect', [''], fail],
  ['MultipleFileSelector', 'type', [ok, fail, ['image']], 'ChooseFiles', 'select', ['image'], fail],
  ['openARObject', 'open', [ok, fail, list], 'ARObject', 'open', list, fail],
  ['pdfViewer', 'showPdf', [list], 'PdfViewer', 'showPdf', list],
  ['PresentationPlayer', 'play', [['flow'], 7, 'noteUsage'], 'PresentationPlayer', 'play', ['flow', 7, 'noteUsage']],
  ['PresentationPlayer', 'getIndexData', [list], 'PresentationPlayer', 'getIndexData', list],
  ['privateInfo', 'getPrivateInfo', [ok, fail], 'PrivateInfo', 'getPrivateInfo', [], fail],
  ['pushToken', 'getToken', [ok, fail, list], 'PushToken', 'getToken', list, fail],
  ['pushToken', 'unregister', [ok, fail], 'PushToken', 'unregister', [], fail],
  ['pushToken', 'setApplicationIconBadgeNumber', [ok, 3], 'PushToken', 'setApplicationIconBadgeNumber', [{ badge: 3 }], ok],
  ['safe', 'encrypt', ['a.pdf', 'secret', ok, fail], 'Safe', 'encrypt', ['a.pdf', 'secret'], fail],
  ['safe', 'decrypt', ['a.pdf', 'secret', ok, fail], 'Safe', 'decrypt', ['a.pdf', 'secret'], fail],
  ['showstatusbar', 'hideStatusBar', [1], 'showhideStatusBarplugin', 'setStatusbarHidden', [1]],
  ['silentNotificationSync', 'getSilentData', [ok, fail, list], 'SilentNotificationSync', 'getSilentData', list, fail],
  ['silentNotificationSync', 'removeSilentData', [ok, fail, list], 'SilentNotificationSync', 'removeSilentData', list, ok],
  ['syncgeofence', 'syncgeofence', ['deletegeofence', list, ok, fail], 'SyncGeofence', 'deletegeofence', [list], fail],
  ['syncgeofence', 'syncgeofence', ['syncgeofence', list, ok, fail], 'SyncGeofence', 'syncgeofence', list, fail],
  ['touchid', 'authenticate', [ok, fail, object], 'TouchID', 'authenticate', [object], fail],
  ['touchid', 'checkSupport', [ok, fail], 'TouchID', 'availability', [{}], fail],
  ['userdetails', 'getNumber', [ok, fail], 'UserDetails', 'number', ['data'], fail],
  ['userdetails', 'getEmail', [ok, fail], 'UserDetails', 'email', ['data'], fail],
  ['videoPlayer', 'playfile', [list, ok, fail], 'VideoPlayer', 'playfile', list, fail],
  ['WatchPlugin', 'isWatchConnected', [ok, fail], 'WatchConnectivity', 'deviceGetFileContents', ['hello'], fail],
  ['WatchPlugin', 'shareCredentialForWatch', [list], 'WatchConnectivity', 'deviceGetFileContentsWithattachemnts', list],
]

test.each(calls)('%s.%s', async (plugin, method, given, service, action, list, failure) => {
  const call = async (answer: () => unknown): Promise<void> => {
    phone.answers[`${service}.${action}`] = answer
    ok.mockClear()
    fail.mockClear()
    plugins[plugin]![method]!(...given)
    expect(phone.calls.at(-1)).toEqual({ service, action, args: list })
    await new Promise((go) => setTimeout(go))
  }
  await call(() => 'done')
  expect([ok, fail].map((heard) => heard.mock.calls)).toEqual([given.includes(ok) ? [['done']] : [], []])
  await call(() => {
    throw 'broken'
  })
  expect([ok, fail].map((heard) => heard.mock.calls)).toEqual([ok, fail].map((heard) => (heard === failure ? [['broken']] : [])))
})

test('a callback that is none is named, and the phone left alone', () => {
  const log = vi.spyOn(console, 'log')
  const before = phone.calls.length
  plugins.gpstracking!.getGPSStatus!(ok, 'failed')
  plugins.gpstracking!.enableGeoFencing!(ok, 'failed')
  plugins.pushToken!.unregister!('found')
  plugins.safe!.encrypt!()
  expect(log.mock.calls.flat()).toEqual([
    'getGPSStatus failure: failure parameter not a function',
    'GpsTracking.enableGeoFencing failure: failure parameter not a function',
    'PushToken.unregister failure: success callback parameter must be a function',
  ])
  expect(phone.calls).toHaveLength(before)
})

const photo = (name: string): Promise<unknown> =>
  new Promise((done) => (page[name] as Wrapper)(done, (why: string) => done(`failed: ${why}`)))

test('a photo of the album comes at its own address, and who has chosen none is answered', async () => {
  const chosen = 'content://com.android.providers.media.documents/document/image%3A4711'
  const asked: string[] = []
  page.resolveLocalFileSystemURL = (address: string, done: (entry: object) => void, failed: (error: object) => void) => {
    asked.push(address)
    if (address.endsWith('4711')) done({ file: (read: (file: File) => void) => read(new File([], 'a.jpg')) })
    else failed({ code: 1 })
  }
  phone.answers['Camera.takePicture'] = () => chosen
  expect(await photo('getPhoto')).toBe('content://media/external/images/media/4711')
  expect(await photo('getPhotoFromLibrary')).toBe(chosen)
  phone.answers['Camera.takePicture'] = () => 'file:///gone.jpg'
  expect([await photo('getPhoto'), said]).toEqual(['failed: No file found.', ['fail resolve file system']])
  phone.answers['Camera.takePicture'] = () => {
    throw 'No image selected.'
  }
  expect(await photo('getPhoto')).toBe('failed: No image selected.')
})

test('a plugin that never answers keeps nobody waiting for ever', async () => {
  phone.answers['AppVersion.getVersionNumber'] = () => new Promise(() => {})
  vi.useFakeTimers()
  const end = expect(getVersionNumber()).rejects.toThrow('No answer')
  await vi.advanceTimersByTimeAsync(5000)
  await end
  vi.useRealTimers()
})

test.each([
  { text: '[{"url":"https://a.example","app_id":null}]', details: [{ url: 'https://a.example', app_id: '' }] },
  { text: '{"DETAILS":[{"url":"https://a.example"},7]}', details: [{ url: 'https://a.example' }] },
  { text: '{"url":"https://a.example"}', details: [] },
  { text: 'undefined', details: [] },
  { text: ' ', details: [] },
])('what the phone was set up with: $text', ({ text, details }) => {
  expect(readNativeDetails(text)).toEqual(details)
})
