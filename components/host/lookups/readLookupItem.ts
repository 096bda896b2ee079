export type Row = Readonly<Record<string, unknown>>

/** What is chosen with a row, by what it is found, and what the user reads. */
export interface LookupItem {
  id: string
  value: string
  label: string
}

const text = (value: unknown): string => String(value ?? '')

/** Where a row doesn't name them, its first column is its code and the second its name. */
export function readLookupItem(row: Row): LookupItem {
  if (!('id' in row)) {
    const [id, name = id] = Object.values(row)
    return { id: text(id), value: text(name), label: text(name) }
  }
  const { id, value = id, label = value } = row
  return { id: text(id), value: text(value), label: text(label) }
}
