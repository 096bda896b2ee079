import { askPhone } from './bridge.ts'

export const getDeviceIMEI = async (): Promise<string> =>
  String(((await askPhone('DeviceDetails', 'getDeviceIMEI')) as { imei?: unknown }).imei ?? '')
