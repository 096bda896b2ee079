import { askPhone, callPhone } from './bridge.ts'

const plugin = 'GpsTracking'

/** "true" or "false". */
export const getGPSStatus = async (): Promise<string> => String(await askPhone(plugin, 'getGPSStatus'))

/** The position as XML, or a text that says what went wrong. */
export const getCurrentLatLong = async (): Promise<string> => String(await callPhone(plugin, 'getCurrentLatLong'))

/** A plugin that says it at all says it by then. */
const longestReturn = 1000

/** Opens the phone's own settings, until their user is back. The option says how firmly the server asks for a position. */
export function showGPSSettings(option: string): Promise<unknown> {
  const end = new AbortController()
  const returned = new Promise((resolve) => {
    const look = (): void => void (document.hidden || setTimeout(resolve, longestReturn))
    document.addEventListener('visibilitychange', look, { signal: end.signal })
  })
  return Promise.race([callPhone(plugin, 'showGPSSettings', [option]), returned]).finally(() => end.abort())
}
