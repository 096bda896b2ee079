import { ask } from './ask.ts'
import { bandwidth, deviceId, open, picture, position, showFile } from './browser.ts'
import { receiveMessage } from './messages.ts'

const model = innerWidth >= 800 ? 'Tablet' : 'Mobile'

/** What a phone on a good day answers, by service and action: a value, or a function of the plugin's arguments. */
export const answers: Record<string, unknown> = {
  'App.exitApp': () => close(),
  'AppNetworkBandwidth.checkBandwidth': bandwidth,
  'AppVersion.getAppName': 'Mobile Zyn',
  'AppVersion.getVersionNumber': 'v19.62.0',
  'CacheClear.clear': 'cleared',
  'Camera.takePicture': picture,
  'CheckAdvertise.updateToggleValue': (value: string) =>
    value === 'Yes' ? JSON.stringify({ pairedDevices: [{ deviceName: 'Van printer', status: 'Connected', deviceType: 'Printer' }] }) : '',
  'Device.getDeviceInfo': () => ({ uuid: deviceId(), platform: 'Android', model, version: '14' }),
  'DeviceDetails.getDeviceIMEI': { imei: '490154203237518' },
  'ExitApp.openView': 'stays',
  'GpsTracking.getCurrentLatLong': position,
  'GpsTracking.getGPSStatus': async () => String((await navigator.permissions.query({ name: 'geolocation' })).state !== 'denied'),
  'GpsTracking.showGPSSettings': 'shown',
  'InAppBrowser.close': 'closed',
  'InAppBrowser.open': (url: string) => ({ type: open(url) ? 'loadstart' : 'exit', url }),
  'LoginRedirect.appResumeRedirect': '',
  'PdfViewer.showPdf': showFile,
  'Permissions.requestRuntimePermissions': (names: string[]) => Object.fromEntries(names.map((name) => [name, 'GRANTED'])),
  // Whoever gives out the phone presets its server.
  'PrivateInfo.getPrivateInfo': () => JSON.stringify([{ url: location.origin, app_id: 'zyn.mobile', app_hash: 'standin' }]),
  'SMSRetriever.start': receiveMessage,
  'SilentNotificationSync.getSilentData': '',
  'SyncGeofence.syncgeofence': 'synchronised',
  // A browser has neither a store nor a finger to feel: its user reads what would open, and says how it went.
  'Store.open': (url: string) => ask('Store', `The store opens ${url}`, { Close: '' }),
  'TouchID.authenticate': (message: string) =>
    ask('Fingerprint', message, { 'Touch the sensor': 'true', 'Use PIN': 'UsePin', 'Use password': 'ShowPassword', Cancel: 'cancel' }),
  'TouchID.availability': 'true',
  'UserDetails.number': '+45 70 10 20 30',
  'showhideStatusBarplugin.setStatusbarHidden': 'done',
}
