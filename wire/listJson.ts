/** A list in JSON, whatever it is of. Servers may send nothing where it is empty. */
export const readListJson = (text: string): unknown => (text.trim() ? JSON.parse(text) : [])
