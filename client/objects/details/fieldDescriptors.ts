import type { FormMetadata } from '../../../wire/details/formMetadata.ts'

/** A column that a feed shows, with what the form's layout says of it. */
interface FieldDescriptor {
  name: string
  /** The feed's word for it, and the form's. */
  displayLabel: string
  labelText: string
  width: string
  visible: string
}

/** The displayed columns that are fields of the form, in the order of the form. */
export function buildFieldDescriptors(
  { TextObject, ColumnObject }: Pick<FormMetadata, 'TextObject' | 'ColumnObject'>,
  displayed: readonly { name: string; label: string }[],
): FieldDescriptor[] {
  const columns = new Set(ColumnObject.map(({ name }) => name.trim()))
  const labels = new Map(displayed.map(({ name, label }) => [name.trim().toLowerCase(), label]))
  return TextObject.flatMap((label) => {
    const name = label.name.slice(0, Math.max(label.name.lastIndexOf('_t'), 0)).trim()
    const displayLabel = labels.get(name.toLowerCase())
    if (displayLabel === undefined || !columns.has(name)) return []
    return { name, displayLabel, labelText: label.text, width: label.width, visible: label.visible }
  })
}
