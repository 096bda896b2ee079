import { askPhone, callPhone } from './bridge.ts'

/** "true" where the phone has a fingerprint sensor that can be used. */
export const checkSupport = async (): Promise<string> => String(await askPhone('TouchID', 'availability', [{}]))

/** "true" for the right finger, "ShowPassword", "UsePin" or "cancel" for what the user would rather have; any other text says what went wrong. */
export const authenticate = async (message: string): Promise<string> => String(await callPhone('TouchID', 'authenticate', [message]))
