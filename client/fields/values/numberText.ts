import { language } from '../../core/language.ts'
import type { Descriptor } from '../Descriptor.ts'

type Kind = Pick<Descriptor, 'type' | 'format'>

export const isPercentage = ({ format }: Kind): boolean => format === '[percentage]'
export const isNumber = (field: Kind): boolean =>
  /^(decimal|number|int|integer|long|double|float)$/i.test(field.type) || field.format === '[number]' || isPercentage(field)

/** A pasted amount has its thousands apart; a comma alone is the decimal point of half of our users, whose keyboards have no other. */
function plain(text: string): string {
  const together = text.replace(/[\s']/g, '')
  return /^-?\d{1,3}(,\d{3})+(\.\d*)?$/.test(together) ? together.replaceAll(',', '') : together.replace(',', '.')
}

/** NaN when it is none. */
export const readNumber = (text: string): number => (text.trim() ? Number(plain(text)) : Number.NaN)

/** By precision: to make one takes longer than to draw the field. */
const formats = new Map<number, Intl.NumberFormat>()
function formatOf(precision: number): Intl.NumberFormat {
  const known = formats.get(precision)
  if (known) return known
  const made = new Intl.NumberFormat(language, { minimumFractionDigits: precision, maximumFractionDigits: Math.max(precision, 3) })
  formats.set(precision, made)
  return made
}

/** A number so that it can be read at a glance; any other text as it is. */
export function showNumber(text: string, precision: number): string {
  const number = readNumber(text)
  return Number.isNaN(number) ? text.trim() : formatOf(precision).format(number)
}

/**
 * What stays of a number while it is typed: further decimals than the field has are cut off, and with any other sign the text
 * remains as it was before. A sign stands only before numbers that came with it. What the record came with may be something else: it can
 * be deleted sign by sign.
 */
export function keepNumber(typed: string, before: string, precision: number): string {
  const text = plain(typed)
  const sign = before.startsWith('-') ? '-?' : ''
  const decimals = precision ? '(\\.\\d*)?' : ''
  if (!new RegExp(`^${sign}\\d*${decimals}$`).test(text)) return isPartOf(typed, before) ? typed : before
  const point = text.indexOf('.')
  return point < 0 ? text : text.slice(0, point + 1 + precision)
}

function isPartOf(typed: string, before: string): boolean {
  let found = 0
  for (const sign of before) if (sign === typed[found]) found++
  return found === typed.length
}
