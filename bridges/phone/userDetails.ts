import { callPhone } from './bridge.ts'

/** The number of the phone's own line. */
export const getNumber = async (): Promise<string> => String(await callPhone('UserDetails', 'number', ['data']))
