import { byName } from '../../kit/texts/byName.ts'
import { type FormMetadata, readOptions } from '../../wire/details/formMetadata.ts'
import type { ObjDetails } from '../objects/details/ObjDetails.ts'
import type { Descriptor } from './Descriptor.ts'

/** The fields of a row by their names. */
export type Columns = ReadonlyMap<string, Descriptor>

/** By the columns of their layout, which are other ones once more options have come. */
const described = new WeakMap<FormMetadata['table_column'], Columns>()

/** The fields of any row of a form: titles and filters ask for them row by row. */
export function columnsOf(layout: FormMetadata, details: ObjDetails, formNo: number): Columns {
  const known = described.get(layout.table_column)
  const columns = known ?? new Map(describeFields(layout, details, formNo, '').map((field) => [field.name, field]))
  described.set(layout.table_column, columns)
  return columns
}

const neverEdited = '32766'
/** Columns that every server calls alike, and for which layouts have no format. */
const contacts = byName({ mobile_no: '[phone]', email_addr: '[email]' })

/** The fields of a row in the order of its form: for free forms, tables, details and cards alike. */
export function describeFields(layout: FormMetadata, details: ObjDetails, formNo: number, domID: string): Descriptor[] {
  const labels = new Map(layout.TextObject.map(({ name, text }) => [name.toLowerCase(), text]))
  const choices = new Map(layout.table_column.map(({ name, values }) => [name, values]))
  return layout.ColumnObject.filter(({ name }) => name).map((column) => {
    const { name, type, editStyle, source, multiValue, textCase, initial } = column
    const values = choices.get(name)
    const lookup = details.getPophelpDescriptor(name)
    const format = column.format || (!values && !lookup && contacts[name]) || ''
    return {
      id: `Detail${formNo}.${domID}.${name}`,
      name,
      type,
      format,
      editStyle,
      source,
      multiValue,
      textCase,
      initial,
      // Layouts that were made for paper end their labels with a colon.
      label: (labels.get(`${name}_t`.toLowerCase()) ?? '').replace(/\s*:\s*$/, ''),
      length: Number(column.length) || 0,
      precision: Number(column.precision) || 0,
      // How many documents a record needs its own types of documents say.
      required: column.required === '1' && format !== '[camera]',
      fixed: column.protect === neverEdited || format === '[order_status]',
      hidden: column.visible === '0',
      options: values ? readOptions(values) : undefined,
      lookup,
    }
  })
}
