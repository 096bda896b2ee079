import { callPhone } from './bridge.ts'

/** What whoever gave out the phone has set in it, as JSON: the server's address, the application's id and hash. */
export const getPrivateInfo = async (): Promise<string> => String(await callPhone('PrivateInfo', 'getPrivateInfo'))
