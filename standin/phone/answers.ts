import { ask, askText } from './ask.ts'
import { bandwidth, deviceId, open, position } from './browser.ts'
import { addEvent, renewCalendar } from './calendars.ts'
import { chooseFiles, showFile, takePicture } from './files.ts'
import { receiveMessage } from './messages.ts'
import { playPresentation } from './presentations.ts'

/** A phone that is held across is as wide as a small tablet. */
const model = innerWidth >= 800 && innerHeight >= 600 ? 'Tablet' : 'Mobile'

/** A browser has neither a store nor a player for such things: its user reads what would open. */
const wouldOpen = (name: string, what: string): Promise<string> => ask(name, `${name} opens ${what}`, { Close: 'closed' })

/** What the viewers have noted of each file that was opened, by the name that came with it. */
const logs = new Map<string, string>()
/** Some callers also tell the title of the file, and more. */
function leaveLog(told: readonly string[]): void {
  const openedAt = told.find((one) => /^\d{13}$/.test(one)) ?? ''
  logs.set(openedAt, JSON.stringify({ 1: { start: Number(openedAt) }, 2: { end: Number(openedAt) + 20_000 } }))
}

let listening = new AbortController()

/** What a phone on a good day answers, by service and action: a value, or a function of the plugin's arguments. */
export const answers: Record<string, unknown> = {
  'App.exitApp': () => close(),
  'AppNetworkBandwidth.checkBandwidth': bandwidth,
  'AppVersion.getAppName': 'Mobile Zyn',
  'AppVersion.getVersionNumber': 'v19.62.0',
  'ARObject.open': (path: string) => wouldOpen('The viewer for objects', path),
  'BarcodeScanner.scan': async () => ({ text: await askText('Scanner', 'What does the scanner read?') }),
  'CacheClear.clear': 'cleared',
  'Calendar.addEvent': addEvent,
  'Calendar.prepare': 'ready',
  'Calendar.renew': renewCalendar,
  'Camera.takePicture': takePicture,
  'CheckAdvertise.updateToggleValue': (value: string) =>
    value === 'Yes' ? JSON.stringify({ pairedDevices: [{ deviceName: 'Van printer', status: 'Connected', deviceType: 'Printer' }] }) : '',
  'ChooseFiles.select': chooseFiles,
  'Device.getDeviceInfo': () => ({ uuid: deviceId(), platform: 'Android', model, version: '14' }),
  'DeviceDetails.getDeviceIMEI': { imei: '490154203237518' },
  'ExitApp.openView': 'stays',
  'FileOpener.open': showFile,
  'GpsTracking.getCurrentLatLong': position,
  'GpsTracking.getGPSStatus': async () => String((await navigator.permissions.query({ name: 'geolocation' })).state !== 'denied'),
  'GpsTracking.getGeoFenceRecords': 'false',
  'GpsTracking.showGPSSettings': 'shown',
  'InAppBrowser.close': 'closed',
  'InAppBrowser.open': (url: string) => ({ type: open(url) ? 'loadstart' : 'exit', url }),
  'LoginRedirect.appResumeRedirect': '',
  'ManageAttachementsLog.getLog': (name: string) => logs.get(name) ?? '',
  'PdfViewer.showPdf': (path: string, _type: string, ...told: string[]) => {
    leaveLog(told)
    return showFile(path)
  },
  'Permissions.requestRuntimePermissions': (names: string[]) => Object.fromEntries(names.map((name) => [name, 'GRANTED'])),
  'PresentationPlayer.getIndexData': 'taken',
  'PresentationPlayer.play': playPresentation,
  // Whoever gives out the phone presets its server.
  'PrivateInfo.getPrivateInfo': () => JSON.stringify([{ url: location.origin, app_id: 'zyn.mobile', app_hash: 'standin' }]),
  'SMSRetriever.start': receiveMessage,
  'SilentNotificationSync.getSilentData': '',
  'SyncGeofence.syncgeofence': 'synchronised',
  'Speech.listen': () => {
    listening = new AbortController()
    return askText('Speech', 'What do you say?', listening.signal)
  },
  'Speech.mayListen': 'true',
  'Speech.requestPermission': () => ask('Speech', 'May this app listen?', { Allow: 'true', 'Not now': 'false' }),
  'Speech.stop': () => listening.abort(),
  'Store.open': (url: string) => wouldOpen('The store', url),
  // Nor has it a finger to feel.
  'TouchID.authenticate': (message: string) =>
    ask('Fingerprint', message, { 'Touch the sensor': 'true', 'Use PIN': 'UsePin', 'Use password': 'ShowPassword', Cancel: 'cancel' }),
  'TouchID.availability': 'true',
  'UnzipPlugin.readContents': 'unpacked',
  'UserDetails.email': 'demo@finefoods.example',
  'UserDetails.number': '+45 70 10 20 30',
  'VideoPlayer.connect': (_id: string, _user: string, _password: string, name: string) =>
    ask('Bluetooth', `Send "${name}" to the device beside you?`, { Send: 'sent', 'Open it here': 'OpenFile' }),
  'VideoPlayer.disconnect': 'disconnected',
  'VideoPlayer.playfile': (path: string, ...told: string[]) => {
    leaveLog(told)
    return /\.zip$|\/index\.html$/i.test(path) ? wouldOpen('The player', decodeURIComponent(path.split('/').at(-1)!)) : showFile(path)
  },
  'WatchConnectivity.deviceGetFileContents': () => {
    throw 'No watch is paired.'
  },
  'showhideStatusBarplugin.setStatusbarHidden': 'done',
}
