import { holdsSeveral } from '../objects/lookup/lookupColumns.ts'
import type { Descriptor } from './Descriptor.ts'
import type { FieldContext } from './FieldContext.ts'
import { FieldEntry } from './FieldEntry.ts'
import { kindOf } from './kinds.ts'
import { takeTyped } from './lookup/takeTyped.ts'

/** Fields that stand together in a form or a row. Not all of them need to be drawn yet. */
interface Fields {
  element: Element
  fields: readonly Descriptor[]
  context: FieldContext
}

const open = new Set<Fields>()

/** For as long as the form is there, scripts of the page find these fields. */
export function offerFields(shown: Fields): void {
  open.add(shown)
  shown.context.until.addEventListener('abort', () => open.delete(shown), { once: true })
}

/** A field of the open record, for whoever knows it by its id. */
export function findEntry(id: string): FieldEntry | undefined {
  for (const { element, fields, context } of [...open].reverse()) {
    const field = fields.find((one) => one.id === id)
    // Covered pages hold the same ids.
    if (!field || !element.isConnected) continue
    return new FieldEntry(field, context, kindOf(field))
  }
  return undefined
}

export const isOpen = ({ context, field, isLocked }: FieldEntry): boolean => !isLocked(context.model.get(field.id))

/** A script of the page changes a field of the open record as its user would. What he can't change stays, and a code brings its name along. */
export function enterField(id: string, value: string): void {
  const entry = findEntry(id)
  if (!entry || !isOpen(entry)) return
  const { field, context } = entry
  if (field.lookup && context.record && !holdsSeveral(field, field.lookup) && value.trimEnd() !== entry.value.trimEnd()) {
    entry.type(value)
    takeTyped(entry)
  } else entry.choose(value)
}
