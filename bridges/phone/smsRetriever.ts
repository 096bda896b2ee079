import { callPhone } from './bridge.ts'

/** The next text message that is meant for this app. The plugin gives up after some minutes. */
export const receiveMessage = async (): Promise<string> => String(await callPhone('SMSRetriever', 'start'))
