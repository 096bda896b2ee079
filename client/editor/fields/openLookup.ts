import type { FieldEntry } from './FieldEntry.ts'

/** Opens the list of a field's values, and writes the choice into the form. */
export async function openLookup(entry: FieldEntry): Promise<void> {
  throw new Error(`The list of ${entry.field.name} is not there yet`)
}
