import { askPhone, callPhone } from './bridge.ts'

const plugin = 'GpsTracking'

/** "true" or "false". */
export const getGPSStatus = async (): Promise<string> => String(await askPhone(plugin, 'getGPSStatus'))

/** The position as XML, or a text that says what went wrong. */
export const getCurrentLatLong = async (): Promise<string> => String(await callPhone(plugin, 'getCurrentLatLong'))

/** Opens the phone's own settings; the option says how firmly the server asks for a position. */
export const showGPSSettings = (option: string): Promise<unknown> => callPhone(plugin, 'showGPSSettings', [option])
