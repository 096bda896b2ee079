import { writeDate } from '../../../kit/dates.ts'
import { text } from '../texts.ts'
import type { Descriptor } from './Descriptor.ts'
import { dateManner, readTyped } from './dateText.ts'
import { isNumber, isPercentage, readNumber } from './numberText.ts'

/** What is wrong with a value, in words for the user; empty when nothing is. */
export function checkField(field: Descriptor, value: string): string {
  if (!value.trim()) return field.required ? text.isEmpty : ''
  const date = dateManner(field)
  if (date) return readTyped(value, date) ? '' : text.noDate.replace('{}', writeDate(new Date(), date.pattern))
  if (!isNumber(field)) return ''
  const number = readNumber(value)
  if (Number.isNaN(number)) return text.noNumber
  return isPercentage(field) && number > 100 ? text.tooMuch : ''
}
