import { callPhone } from './bridge.ts'

/** Answers with the plugin's status. */
export const clearWebViewCache = (): Promise<unknown> => callPhone('CacheClear', 'clear')
