import type { Content } from '../../core/WallToWallPanel.ts'
import type { Field } from '../../objects/FormDataModel.ts'
import type { Descriptor } from './Descriptor.ts'
import type { FieldContext } from './FieldContext.ts'

/** One way to show and enter a value. The first kind in the list that fits a field draws it. */
export interface FieldKind {
  /** "txtBox", "chkBox", "dateBox". */
  name: string
  fits(field: Descriptor): boolean
  /** The input alone, with the field's id; the panel with label and error stands around it. */
  draw(field: Descriptor, state: Field, context: FieldContext): Content
}
