import type { FormMetadata } from '../../../wire/formMetadata.ts'
import type { ObjDetails } from '../../objects/ObjDetails.ts'
import type { Descriptor } from './Descriptor.ts'

/** The fields of a row in the order of its form: for free forms, tables, details and cards alike. */
export const describeFields: (layout: FormMetadata, details: ObjDetails, formNo: number, domID: string) => Descriptor[] = () => {
  throw new Error('describeFields is not there yet')
}
