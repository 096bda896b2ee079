import type { FormMetadata } from '../../wire/details/formMetadata.ts'
import type { ObjDetails } from '../objects/details/ObjDetails.ts'
import type { Descriptor } from './Descriptor.ts'
import { describeFields } from './describeFields.ts'
import { kindOf } from './kinds.ts'
import { isNumber } from './values/numberText.ts'

/** A value as it is read: the words of an option, a number with its thousands apart. */
export function wordsFor(field: Descriptor, value: string): string {
  const { words } = kindOf(field)
  return value.trim() && words ? words(value, field) : value.trim()
}

const described = new WeakMap<FormMetadata, ReadonlyMap<string, Descriptor>>()
/** Titles ask for them row by row. */
function fieldsOf(layout: FormMetadata, details: ObjDetails, form: number): ReadonlyMap<string, Descriptor> {
  const fields = described.get(layout) ?? new Map(describeFields(layout, details, form, '').map((field) => [field.name, field]))
  described.set(layout, fields)
  return fields
}

/** A row for its title: the named fields say their values in words. Numbers stay, for there they are often codes. */
export function inWords<Row extends Readonly<Record<string, string>>>(
  row: Row,
  names: readonly string[],
  { layout, details, form }: { layout: FormMetadata; details: ObjDetails; form: number },
): Row {
  const fields = fieldsOf(layout, details, form)
  const said = names.flatMap((name) => {
    const field = fields.get(name)
    return field && row[name] && !isNumber(field) ? [[name, wordsFor(field, row[name])]] : []
  })
  return said.length ? { ...row, ...Object.fromEntries(said) } : row
}
