/** A screen that pages can place by its name: its element, and the file that defines it. */
export interface Entry {
  element: string
  load(): Promise<unknown>
}

const entries = new Map<string, Entry>()

export function addEntries(list: Readonly<Record<string, Entry>>): void {
  for (const [name, entry] of Object.entries(list)) entries.set(name, entry)
}

export const findEntry = (name: string): Entry | undefined => entries.get(name)
