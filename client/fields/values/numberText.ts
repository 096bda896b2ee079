import { fillIn } from '../../../kit/texts/fillIn.ts'
import { isPlain, plainNumber, pointPartsThousands } from '../../../kit/texts/plainNumber.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { Descriptor } from '../Descriptor.ts'
import { text } from '../texts.ts'

type Kind = Pick<Descriptor, 'type' | 'format' | 'isSigned'>

export const isPercentage = ({ format }: Kind): boolean => format === '[percentage]'
export const isNumber = (field: Kind): boolean =>
  /^(decimal|number|int|integer|long|double|float)$/i.test(field.type) || field.format === '[number]' || isPercentage(field)

/** A number as its user types it. Where it has no decimals, a point may part thousands. */
export const readTypedNumber = (typed: string, precision = 0): string => plainNumber(typed, undefined, !precision && pointPartsThousands)

/** NaN when the text is no number. */
export function readNumber(written: string): number {
  const number = plainNumber(written)
  return isPlain(number) ? Number(number) : Number.NaN
}

/** A number so that it can be read at a glance; any other text as it is. Where any precision will do, it has the decimals that it was written with. */
export function showNumber(written: string, precision: number): string {
  const number = plainNumber(written)
  if (!isPlain(number)) return written.trim()
  return Number.isFinite(precision) ? writeFigure(number, precision, Math.max(precision, 3)) : writeFigure(number, 0, 20)
}

/** What a field takes: how many decimals, and how many digits in all (0 for any). */
type Limits = Pick<Descriptor, 'precision' | 'length'>

/** A number in two parts, without zeros that change nothing in it. */
const partsOf = (number: string): [whole: string, decimals: string] => {
  const [whole = '', decimals = ''] = number.replace('-', '').split('.')
  return [whole === '0' ? '' : whole, decimals.replace(/0+$/, '')]
}

/**
 * What is wrong with a number that was entered, in words for its user. It stays as he has typed it: whatever the client left out of it
 * would make another number, and he might not see it. `came`: the record came with it; only where that was below zero may it be so again.
 */
export function faultOfNumber(entered: string, field: Kind & Limits, came = ''): string {
  const { precision, length } = field
  const number = plainNumber(entered)
  if (!isPlain(number)) return text.noNumber
  if (isPercentage(field) && Number(number) > 100) return text.tooMuch
  if (Number(number) < 0 && !field.isSigned && !(readNumber(came) < 0)) return text.noMinus
  const [whole, decimals] = partsOf(number)
  if (decimals.length > precision) return [text.noDecimals, text.oneDecimal][precision] ?? fillIn(text.mostDecimals, precision)
  if (!length || whole.length + decimals.length <= length) return ''
  return length === 1 ? text.oneDigit : fillIn(text.mostDigits, length)
}

/** A number as it is kept once the user has left it, without zeros for which the field has no decimals. */
export function tidyNumber(entered: string, precision: number): string {
  const number = plainNumber(entered)
  if (!isPlain(number)) return entered
  const [, decimals = ''] = number.split('.')
  const hasTooMany = decimals.length > precision && partsOf(number)[1].length <= precision
  return (hasTooMany ? number.slice(0, precision - decimals.length) : number).replace(/\.$/, '')
}
