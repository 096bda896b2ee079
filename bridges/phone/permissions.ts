import { callPhone } from './bridge.ts'

export type Permission = 'GRANTED' | 'NOT_REQUESTED' | 'DENIED_ONCE' | 'DENIED_ALWAYS'

/** Asks the user for what he hasn't granted yet; answers with the state of each. */
export const requestPermissions = async (names: readonly string[]): Promise<Record<string, Permission>> =>
  (await callPhone('Permissions', 'requestRuntimePermissions', [names])) as Record<string, Permission>
