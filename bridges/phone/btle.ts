import { callPhone, tellPhone } from './bridge.ts'

/**
 * Sends a document to the device beside the phone, which fetches it by itself: its id, the user's code and the digest of his password, its name
 * and its address. What is said comes from there.
 */
export const connect = async (document: readonly string[]): Promise<string> =>
  String((await callPhone('VideoPlayer', 'connect', [...document])) ?? '')

export const disconnect = (): void => tellPhone('VideoPlayer', 'disconnect')
