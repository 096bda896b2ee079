import { askPhone } from './bridge.ts'

/** The number of the phone's own line. */
export const getNumber = async (): Promise<string> => String(await askPhone('UserDetails', 'number', ['data']))
