import { callPhone } from './bridge.ts'

const call = (action: string, args: unknown[] = []): Promise<unknown> => callPhone('GpsTracking', action, args)

/** "true" or "false". */
export const getGPSStatus = async (): Promise<string> => String(await call('getGPSStatus'))

/** The position as XML, or a text that says what went wrong. */
export const getCurrentLatLong = async (): Promise<string> => String(await call('getCurrentLatLong'))

/** Opens the phone's own settings; the option says how firmly the server asks for a position. */
export const showGPSSettings = (option: string): Promise<unknown> => call('showGPSSettings', [option])
