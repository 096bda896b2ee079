/** A screen that pages can place by its name: its element, and the file that defines it. */
export interface Entry {
  element: string
  /** With what the `pluginId` of its components begins, where that isn't their element. */
  kind?: string
  load(): Promise<unknown>
}

const entries = new Map<string, Entry>()

export function addEntries(list: Readonly<Record<string, Entry>>): void {
  for (const [name, entry] of Object.entries(list)) entries.set(name, entry)
}

export const findEntry = (name: string): Entry | undefined => entries.get(name)
