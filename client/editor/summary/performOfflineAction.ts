import { keyValueStore } from '../../../kit/keyValueStore.ts'
import { readList } from '../../../kit/lists.ts'

/** Takes a transaction that waits on the device off its lists, and with it what was said when it was last sent. */
export function performOfflineAction(object: string, editorId: string): void {
  const id = `${object}${editorId}`
  takeOff('offlineDataIDList', (entry) => entry.split('~SEP~')[1] === id, id)
  takeOff('offlineDataIDResultList', (entry) => entry === `${id}_result`, `${id}_result`)
}

/** The others keep their order. */
function takeOff(list: string, isIt: (entry: string) => boolean, value: string): void {
  const entries = readList(keyValueStore.get(list))
  if (!entries.some(isIt)) return
  keyValueStore.set(list, entries.filter((entry) => !isIt(entry)).join(', '))
  keyValueStore.remove(value)
}
