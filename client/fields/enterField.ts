import type { Descriptor } from './Descriptor.ts'
import type { FieldContext } from './FieldContext.ts'
import { FieldEntry } from './FieldEntry.ts'
import { kindOf } from './kinds.ts'

/** Fields that stand together in a form or a row. Not all of them need to be drawn yet. */
interface Fields {
  element: Element
  fields: readonly Descriptor[]
  context: FieldContext
}

const open = new Set<Fields>()

/** For as long as the form is there, `enterField` finds these fields. */
export function offerFields(shown: Fields): void {
  open.add(shown)
  shown.context.until.addEventListener('abort', () => open.delete(shown), { once: true })
}

/** A script of the page changes a field of the open record as its user would. What he can't change stays. */
export function enterField(id: string, value: string): void {
  for (const { element, fields, context } of [...open].reverse()) {
    const field = fields.find((one) => one.id === id)
    // Covered pages hold the same ids.
    if (!field || !element.isConnected) continue
    const entry = new FieldEntry(field, context, kindOf(field))
    if (!entry.isLocked(context.model.get(field.id))) entry.choose(value)
    return
  }
}
