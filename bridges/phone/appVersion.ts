import { askPhone } from './bridge.ts'

export const getVersionNumber = async (): Promise<string> => String(await askPhone('AppVersion', 'getVersionNumber'))
export const getAppName = async (): Promise<string> => String(await askPhone('AppVersion', 'getAppName'))
