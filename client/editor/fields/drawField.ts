import type { Descriptor } from './Descriptor.ts'
import type { FieldContext } from './FieldContext.ts'

/** An element for the whole life of the form, drawn again when this field changes and never because of another. */
export const drawField: (field: Descriptor, context: FieldContext) => HTMLElement = () => {
  throw new Error('drawField is not there yet')
}
