import { callPhone } from './bridge.ts'

export const getDeviceIMEI = async (): Promise<string> =>
  String(((await callPhone('DeviceDetails', 'getDeviceIMEI')) as { imei?: unknown }).imei ?? '')
