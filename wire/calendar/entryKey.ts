const separator = '~SEP~'

/** What a calendar entry is known by: "A-0412~appointment~SEP~". */
interface EntryKey {
  /** The first part: its record, as the server finds it again. */
  record: string
  object: string
}

export function readEntryKey(key: string): EntryKey {
  const [record = '', object = ''] = key.split(separator)[0]!.split('~')
  return { record, object }
}

export const writeEntryKey = ({ record, object }: EntryKey): string => `${record}~${object}${separator}`

/** By this a change names the entry. */
export const entryId = (key: string): string => {
  const { record, object } = readEntryKey(key)
  return `${object}_${record}`
}
