import type { Options } from '../../wire/details/formMetadata.ts'
import type { PophelpDescriptor } from '../../wire/lookups/PophelpDescriptor.ts'
import type { FieldId } from '../objects/record/fieldKey.ts'

/** A field of a row, as its form's layout describes it. */
export interface Descriptor {
  /** Also the id of its input, by which scripts of the page find it. */
  id: FieldId
  name: string
  label: string
  /** "decimal", "java.util.Date", "java.sql.Timestamp"; anything else is text. */
  type: string
  /** What the text stands for, in brackets: "[phone]", "[percentage]". */
  format: string
  /** The longest text that the field takes; 0 for any. */
  length: number
  /** How many decimals a number may have. */
  precision: number
  /** Of what is looked for or compared: numbers below zero are as good as others. */
  isSigned?: boolean
  required: boolean
  /** Can't be edited in any record. */
  fixed: boolean
  /** The field is there, but not seen. */
  hidden: boolean
  /** "lines", "radio", "scan", "argtype". */
  editStyle: string
  options?: Options
  /** Where the rows lie that can be chosen, when the layout doesn't name them. */
  source: string
  lookup?: PophelpDescriptor
  /** Of a field with several values: the object that the values come from. */
  multiValue: string
  /** "upper" or "lower", for the letters in which several values are shown. */
  textCase: string
  /** What a new record has in it. */
  initial: string
}
