import { openPopHelp } from '../../objects/openPopHelp.ts'
import type { FieldEntry } from './FieldEntry.ts'
import { lookupOf } from './lookupOf.ts'
import { takeChoice } from './takeChoice.ts'

/** Opens the list of a field's values, and writes the choice into the form. */
export async function openLookup(entry: FieldEntry): Promise<void> {
  const { field, context, value } = entry
  const lookup = lookupOf(field, context)
  if (!lookup) return
  const title = lookup.descriptor.MSG_TITLE || field.label
  const choice = await openPopHelp(lookup, { title, current: value, until: context.until })
  if (choice) takeChoice(entry, choice.chosen, choice.among)
}
