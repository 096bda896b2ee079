import { language } from '../../core/language.ts'
import type { Descriptor } from '../Descriptor.ts'

type Kind = Pick<Descriptor, 'type' | 'format'>

export const isPercentage = ({ format }: Kind): boolean => format === '[percentage]'
export const isNumber = (field: Kind): boolean =>
  /^(decimal|number|int|integer|long|double|float)$/i.test(field.type) || field.format === '[number]' || isPercentage(field)

/** On this phone. */
const commaPartsThousands = (10_000).toLocaleString(navigator.language).includes(',')
/** "1,250", "12,50,000" */
const inGroups = /^-?[1-9]\d{0,2}([.,])(\d{2,3}\1)*\d{3}$/

/**
 * An amount as records have it, whichever way it was written ("1,250.75", "1.250,75", "1 250,75"); any other text as it is. Of point
 * and comma the last one is the decimal point. A comma alone is one, too, for many keyboards have no other, unless the phone's language
 * parts thousands by it and three digits follow.
 */
export function plainNumber(text: string, commaParts = commaPartsThousands): string {
  const together = text.replace(/[\s'’]/g, '')
  const [, whole = '', sign, decimals] = /^(.*)([.,])(.*)$/.exec(together) ?? []
  const isApart = sign === ',' && commaParts && inGroups.test(together)
  const [left, right] = !sign || isApart || whole.includes(sign) ? [together, ''] : [whole, `.${decimals}`]
  const number = (inGroups.test(left) ? left.replace(/[.,]/g, '') : left) + right
  return Number.isNaN(Number(number)) ? text : number
}

/** NaN when the text is no number. */
export const readNumber = (text: string): number => (text.trim() ? Number(plainNumber(text)) : Number.NaN)

/** By precision: to make a format takes longer than to draw the field. */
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
 * What stays of a number while it is typed: digits, and what parts them; what each comma means is seen only at the end. With any other
 * key the text remains as it was before. A minus stands only before numbers that came with it. A text that the record came
 * with may be no number: it can be deleted sign by sign.
 */
export function keepNumber(typed: string, before: string, precision: number): string {
  const text = precision ? typed : plainNumber(typed)
  const isNumber = precision ? /^-?[\d.,\s'’]*$/ : /^-?\d*$/
  const isAllowed = isNumber.test(text) && (!text.startsWith('-') || before.startsWith('-'))
  if (isAllowed) return text
  return isPartOf(typed, before) ? typed : before
}

/** A number as it is kept once the user has left it, without more decimals than the field has. */
export function tidyNumber(text: string, precision: number): string {
  const number = plainNumber(text)
  const point = number.indexOf('.')
  // A whole number is typed without a point: what stands behind one came with the record.
  const end = point < 0 || !precision ? number.length : point + 1 + precision
  return Number.isNaN(Number(number)) ? text : number.slice(0, end).replace(/\.$/, '')
}

function isPartOf(typed: string, before: string): boolean {
  let found = 0
  for (const sign of before) if (sign === typed[found]) found++
  return found === typed.length
}
