const tablet = innerWidth >= 800

/** What a phone on a good day answers, by service and action. */
export const answers: Record<string, unknown> = {
  'Device.getDeviceInfo': { uuid: 'standin-phone', platform: 'Android', model: tablet ? 'Tablet' : 'Mobile', version: '6.0' },
  'PrivateInfo.getPrivateInfo': () => JSON.stringify([{ url: location.origin }]),
  'AppNetworkBandwidth.checkBandwidth': 'GOOD',
  'AppVersion.getVersionNumber': '19.62.0',
  'AppVersion.getAppName': 'Mobile Zyn',
  'DeviceDetails.getDeviceIMEI': { imei: '490154203237518' },
  'GpsTracking.getGPSStatus': 'true',
  'LoginRedirect.appResumeRedirect': '',
}
