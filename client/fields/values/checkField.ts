import { writeDate } from '../../../kit/texts/dates.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { language } from '../../../kit/texts/language.ts'
import { type CustomColumn, readCustomRows, separator } from '../../../wire/records/customRows.ts'
import { holdsSeveral } from '../../objects/lookup/lookupColumns.ts'
import type { FormDataModel } from '../../objects/record/FormDataModel.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'
import { checkAnswers, isAnswers, tidyAnswers } from './answersText.ts'
import { contactAddress, isContact } from './contactAddress.ts'
import { type DateManner, dateManner, readTyped, shortDate } from './dateText.ts'
import { faultOfNumber, isNumber } from './numberText.ts'
import { faultOfRange, isDateRange, isOpenRange } from './rangeText.ts'

type Checked = Pick<FieldKind, 'fits' | 'faultOf' | 'untouched'>

const added: Checked[] = []
/** For kinds that know themselves what is wrong with their values, or what an untouched field means. */
export const addChecks = (kinds: readonly Checked[]): void => void added.push(...kinds.filter((kind) => kind.faultOf ?? kind.untouched))

const checksOf = (field: Descriptor): Checked | undefined => added.find((kind) => kind.fits(field))

/** Before they are checked and sent: required fields that nobody has touched say what they mean. */
export const fillUntouched = (model: FormDataModel, fields: readonly Descriptor[]): void =>
  model.take(
    fields.flatMap((field) => {
      const value = field.required && !model.get(field.id).value ? checksOf(field)?.untouched : undefined
      return value === undefined ? [] : [[field.id, { value }] as const]
    }),
  )

/** A switch that is off says no more than one that nobody has touched. */
export const isOff = (field: Descriptor, value: string): boolean => value !== '' && value === checksOf(field)?.untouched

/**
 * What is wrong with a value, in words for the user; empty when nothing is. The value that the record came with need only be there:
 * whoever adds a note to an old record doesn't have to mend what colleagues have written.
 */
export function checkField(field: Descriptor, value: string, came = ''): string {
  const { faultOf, untouched } = checksOf(field) ?? {}
  if (isEmpty(field, value)) return field.required && untouched === undefined ? text.isEmpty : ''
  if (value === came) return ''
  if (faultOf) return faultOf(value, came)
  if (isAnswers(field)) return checkAnswers(field, value)
  if (isContact(field)) return contactAddress(field, value) ? '' : field.format === '[phone]' ? text.noPhone : text.noMail
  if (isDateRange(field)) return checkRange(value)
  if (holdsSeveral(field, field.lookup)) return faultOfSeveral(field, value)
  const date = dateManner(field)
  if (date) return readTyped(value, date) ? '' : noDate(date)
  if (isCustomRows(field)) return faultOfCustomRows(value, came)
  return isNumber(field) ? faultOfNumber(value, field, came) : ''
}

/** What is wrong with the first of several values that the field couldn't have alone. */
function faultOfSeveral(field: Descriptor, value: string): string {
  const single = { ...field, format: '', multiValue: '', lookup: undefined, required: false }
  const faults = value.split(',').map((one) => [one, checkField(single, one)] as const)
  const [one, fault] = faults.find(([, fault]) => fault) ?? []
  return fault ? `${one}: ${fault}` : ''
}

export const isCustomRows = ({ format }: Pick<Descriptor, 'format'>): boolean => format === '[rows]'

/** The text of a table without entries still names the columns, and that of a question without answers has empty rows. */
function isEmpty(field: Descriptor, value: string): boolean {
  if (isAnswers(field)) return !tidyAnswers(value)
  if (isCustomRows(field))
    return [...readCustomRows(value).rows.values()].every((cells) => Object.values(cells).every((cell) => !cell.trim()))
  return !value.trim() || isOpenRange(field, value)
}

/** The server's months are English words; users who write with other letters are shown the month as a number, which is accepted as well. */
const noDate = ({ pattern, picker }: DateManner): string =>
  fillIn(picker === 'time' ? text.noTime : text.noDate, writeDate(new Date(), language === 'en' ? pattern : pattern.replace(/MMM+/, 'MM')))

export function faultOfCell({ isNumber, length }: CustomColumn, value: string, came = ''): string {
  if (!value.trim() || value === came) return ''
  if (value.includes(separator)) return fillIn(text.noSign, separator)
  return isNumber ? faultOfNumber(value, { type: 'number', format: '', precision: Infinity, length }, came) : ''
}

/** What is wrong in the first faulty cell of a small table, after the name of its column. */
function faultOfCustomRows(value: string, came: string): string {
  const [{ columns, rows }, before] = [readCustomRows(value), readCustomRows(came).rows]
  for (const [row, cells] of rows)
    for (const column of columns) {
      const fault = faultOfCell(column, cells[column.name]!, before.get(row)?.[column.name])
      if (fault) return `${column.label}: ${fault}`
    }
  return ''
}

function checkRange(value: string): string {
  const fault = faultOfRange(value)
  if (fault === 'no date') return noDate(shortDate())
  return fault ? text.endsEarly : ''
}
