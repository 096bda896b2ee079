import { debug } from '../../../kit/log.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'

interface Preference {
  isIDBSupported?: string
  isTableCreated?: string
  isBlobSupported?: string
}

/**
 * The text that was read last. A browser may empty its stores while the client runs, and files must still be looked for where they were
 * kept.
 */
let last: string | null = null

/** What the first start found out about the web view: three values, known by their places, whatever their names. */
export function getPreference(): Preference {
  const text = keyValueStore.get('Preference') ?? last
  last = text
  if (text === null) return {}
  const [isIDBSupported, isTableCreated, isBlobSupported] = text.split('&').map((piece) => piece.slice(piece.indexOf('=') + 1))
  if (isBlobSupported !== undefined) return { isIDBSupported, isTableCreated, isBlobSupported }
  debug(`Exception in getPreference: "${text}" has fewer than three values.`)
  return {}
}

const yes = (value = ''): boolean => value.toLowerCase() === 'yes'

/** Whether the web view's indexed store can be used. */
export const hasIndexedStore = (): boolean => {
  const { isIDBSupported, isTableCreated } = getPreference()
  return yes(isIDBSupported) && yes(isTableCreated)
}
