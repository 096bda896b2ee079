import { callPhone } from './bridge.ts'

export const getVersionNumber = async (): Promise<string> => String(await callPhone('AppVersion', 'getVersionNumber'))
export const getAppName = async (): Promise<string> => String(await callPhone('AppVersion', 'getAppName'))
