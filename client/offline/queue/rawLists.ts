import { readList } from '../../../kit/texts/lists.ts'
import { elementOf } from '../../../kit/texts/xml.ts'
import { readRows } from '../../../wire/records/detailXml.ts'
import { idOf, type Queue } from './queue.ts'
import type { StoredTransaction } from './StoredTransaction.ts'

const mainList = 'offlineDataIDList'
const resultList = 'offlineDataIDResultList'
const separator = '~SEP~'
const isList = /^[^\s@~<]+@[^~<]*~SEP~[^~<\s]+(?:[,;]\s*[^\s@~<]+@[^~<]*~SEP~[^~<\s]+)*$/

/** How the lists name a transaction. The signs that part the lists are taken out of its key. */
const fileIdOf = ({ id, key, finish }: StoredTransaction): string => `${finish.object}@${key.replace(/[,;]/g, ' ')}${separator}${id}`

/** The lists that page scripts count and read, as texts under their raw keys. */
export function rawLists(queue: Queue): Map<string, string> {
  const lists = new Map<string, string>()
  const add = (key: string, value: string, by: string): void => void lists.set(key, lists.has(key) ? lists.get(key) + by + value : value)
  for (const one of queue) {
    if (one.state.kind === 'booked') continue
    add(mainList, fileIdOf(one), ', ')
    add(one.objectKey, fileIdOf(one), ';')
    lists.set(`${one.objectKey}_title`, one.title)
    if (one.state.kind !== 'refused') continue
    add(resultList, `${one.id}_result`, ', ')
    lists.set(`${one.id}_result`, one.state.message)
  }
  return lists
}

/**
 * What goes with the entry that is open: cached files by their local ids, noted under the entry's id (`idOf`). The note ends with the entry:
 * a booked or stored one has its files in the queue.
 */
export const filesKey = (id: string): string => `${id}_ATTACH_CACHING_IDS`

export interface TextStore {
  length: number
  key(index: number): string | null
  get(key: string): string | null
}

/**
 * The raw keys of all such lists in the store, also of those whose transactions have gone: the web view may have lost what was deleted in
 * its last seconds.
 */
export function listedKeys(texts: TextStore): string[] {
  const keys = Array.from({ length: texts.length }, (_, index) => texts.key(index) ?? '')
  const lists = keys.filter((key) => isList.test(texts.get(key) ?? ''))
  return [...lists, ...lists.map((key) => `${key}_title`), resultList, ...readList(texts.get(resultList))]
}

/** What lies on the phone from before there was a queue: one list, and the rows of each transaction under its id. */
export function readOlderLists(texts: TextStore): StoredTransaction[] {
  return readList(texts.get(mainList)).flatMap((fileId, index) => {
    const [name = '', id = ''] = fileId.split(separator)
    const at = name.indexOf('@')
    const [object, key] = [name.slice(0, at), name.slice(at + 1)]
    const details = texts.get(id)
    if (at < 1 || !id.startsWith(object) || !details) return []
    const editorId = id.slice(object.length)
    const header = elementOf(readRows(details), 'Detail1')
    const keys = header?.getAttribute('dbID') ?? ''
    const message = texts.get(`${id}_result`)
    const entry: StoredTransaction = {
      layout: 1,
      id: idOf(object, editorId),
      place: index + 1,
      key,
      title: object,
      objectKey: '',
      savedAt: 0,
      finish: { object, form: 1, formType: '', editorId, mode: keys ? 'E' : 'A', keys, details, forced: false },
      objectType: texts.get(`${object}_OFFLINE-OBJTYPE`) || 'T',
      owner: { user: '', server: '', application: '' },
      attachments: readList(texts.get(filesKey(id))),
      state: message ? { kind: 'refused', message, warning: false } : { kind: 'waiting' },
    }
    return entry
  })
}
