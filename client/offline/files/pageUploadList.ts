import { debug, errorText } from '../../../kit/log.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { Queue } from '../queue/queue.ts'

/**
 * What waits for its upload, as page scripts see it: the files of booked records, copied from the queue, and strays that belong to no
 * record. Page scripts and older clients have put those on the list, for whoever was signed in.
 */
const key = 'ATTACH_CACHING_IDS'

const ofRecords = (queue: Queue): string[] => queue.flatMap((one) => (one.state.kind === 'booked' ? one.attachments : []))

const read = (): string[] => readList(keyValueStore.get(key))

function write(files: readonly string[]): void {
  const value = files.join(',')
  if (keyValueStore.get(key) !== value) keyValueStore.set(key, value, (error) => debug(errorText(error)))
}

export const pageUploadList = {
  includes: (file: string): boolean => read().includes(file),

  strays(queue: Queue): string[] {
    const known = new Set(ofRecords(queue))
    return read().filter((file) => !known.has(file))
  },

  /** The queue has changed from `before` to `now`. */
  follow(before: Queue, now: Queue): void {
    const files = ofRecords(now)
    const known = new Set([...ofRecords(before), ...files])
    write([...read().filter((file) => !known.has(file)), ...files])
  },

  takeOff: (files: readonly string[]): void => write(read().filter((file) => !files.includes(file))),
}
