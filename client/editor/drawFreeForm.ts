import type { FormMetadata } from '../../wire/formMetadata.ts'
import type { Descriptor } from './fields/Descriptor.ts'
import type { FieldContext } from './fields/FieldContext.ts'

/** Where a form is drawn, by whomever: editors, rows within feeds, criteria of reports. */
export interface DrawnForm {
  layout: FormMetadata
  fields: readonly Descriptor[]
  context: FieldContext
}

/** Fields in their rows and group boxes. Boxes outside the window are filled when they come near. */
export const drawFreeForm: (form: DrawnForm) => HTMLElement = () => {
  throw new Error('drawFreeForm is not there yet')
}
