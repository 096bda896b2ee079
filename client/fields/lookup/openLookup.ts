import { lookupValue } from '../../objects/lookup/lookupColumns.ts'
import { openPopHelp } from '../../objects/lookup/openPopHelp.ts'
import { readFieldKey } from '../../objects/record/fieldKey.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { lookupOf } from './lookupOf.ts'
import { takeChoice } from './takeChoice.ts'

/** Opens the list of a field's values, with `search` as its first words, and writes the choice into the form. False: its user has closed it without one. */
export async function openLookup(entry: FieldEntry, search = entry.typed): Promise<boolean> {
  const { field, context, value: current } = entry
  const lookup = lookupOf(field, context)
  if (!lookup || entry.isChoosing) return false
  const { form, domID } = readFieldKey(field.id)
  const { chosen } = entry
  const row = chosen && lookupValue(lookup, chosen) === current ? chosen : context.model.buildRowMap(form, domID)
  const title = lookup.descriptor.MSG_TITLE || field.label
  entry.isChoosing = true
  const choice = await openPopHelp(lookup, { title, current, row, search, until: context.until }).finally(() => {
    entry.isChoosing = false
  })
  if (choice) takeChoice(entry, choice.chosen, choice.among)
  // Where the focus has not come back to the field, nothing else would tell that the user has left it.
  else if (!context.until.aborted && !document.activeElement?.closest('.field')) entry.done()
  return choice !== undefined
}
