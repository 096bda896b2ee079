import { readScopeEntries } from '../../../wire/lookups/scopeData.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text } from '../texts.ts'
import type { MZynOffline } from './MZynOffline.ts'

/** Adds what the server lets a user choose to his offline steps. False: the reply has nothing to choose from, and the user has been told. */
export async function getScopeData(record: MZynOffline, scope: string, reply: string): Promise<boolean> {
  const entries = readScopeEntries(scope, reply)
  if (typeof entries === 'string') await ZynAlert.showAlert(entries === 'no data' ? text.scopeFailed : text.scopeBroken)
  else for (const [name, json] of entries) record.scopeData.set(name, json)
  return typeof entries !== 'string'
}
