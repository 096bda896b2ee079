import type { Descriptor } from '../../../fields/Descriptor.ts'
import { describeFields } from '../../../fields/describeFields.ts'
import type { Editor } from '../../Editor.ts'

export interface CopiedColumn {
  /** What its user reads above it; of two that are called alike the second one has its name behind that. */
  caption: string
  field: Descriptor
}

const isFile = ({ format }: Descriptor): boolean => format === '[photo]' || format === '[camera]'

/** The columns of a form that its user sees, in their order. Files have no place in a spreadsheet. */
export function copiedColumns({ details, layouts }: Editor, formNo: number): CopiedColumn[] {
  const layout = layouts?.layouts.get(String(formNo))
  const fields = layout ? describeFields(layout, details, formNo, '').filter((field) => !field.hidden && !isFile(field)) : []
  const isFirst = (field: Descriptor): boolean => fields.find(({ label }) => label === field.label) === field
  return fields.map((field) => {
    const { label, name } = field
    return { caption: !label ? name : isFirst(field) ? label : `${label} (${name})`, field }
  })
}
