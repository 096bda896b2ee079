import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'

const names = new Set(['userName', 'siteCode', 'conApplNm', 'hostUrl', 'curConnection', 'GEO_POS_OPTION'])
const own = new Map<string, string>()

/**
 * Who works in a page, and where. The pages of a device share its store, but each may have a user of its own: what this page has
 * written counts here, whatever another one writes later. A new page begins with what was written last.
 */
export const pageValues = {
  /** What this page has written, if anything. */
  own: (key: string): string | undefined => own.get(key),
  get: (key: string): string | null => own.get(key) ?? keyValueStore.get(key),
  note(key: string, value: string): void {
    if (names.has(key)) own.set(key, value)
  },
  /** What this page has written, and another one since. */
  overwritten: (): ReadonlyMap<string, string> =>
    new Map([...own].filter(([key, value]) => ![value, null].includes(keyValueStore.get(key)))),
  forget: (key: string): void => void own.delete(key),
}
