import { callPhone } from './bridge.ts'

/** A text that contains "POOR" means a poor network. */
export const checkBandwidth = async (): Promise<string> => String(await callPhone('AppNetworkBandwidth', 'checkBandwidth'))
