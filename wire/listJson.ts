/** A list in JSON, whatever it is of. Servers may send nothing where it is empty. */
export const readListJson = (text: string): unknown => (text.trim() ? JSON.parse(text) : [])

/** The same as a server writes it: nothing where there is nothing. */
export const writeListJson = (list: readonly unknown[]): string => (list.length ? JSON.stringify(list) : '')
