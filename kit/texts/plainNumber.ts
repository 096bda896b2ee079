/** How this phone writes large numbers. */
const thousands = (10_000).toLocaleString(navigator.language)
const commaPartsThousands = thousands.includes(',')
/** It counts only in fields without decimals: in all others a point begins the decimals, whatever the phone's language. */
export const pointPartsThousands = thousands.includes('.')
/** "1,250", "12,50,000" */
const inGroups = /^-?[1-9]\d{0,2}([.,])(\d{2,3}\1)*\d{3}$/
/** A number as records have it. */
export const isPlain = (text: string): boolean => /^-?(?:\d+\.?\d*|\.\d+)$/.test(text)

/**
 * An amount as records have it, whichever way it was written ("1,250.75", "1.250,75", "1 250,75"); any other text as it is. Of point
 * and comma the last one is the decimal point. A comma alone is one, too, for many keyboards have no other, unless the phone's language
 * parts thousands by it and three digits follow.
 */
export function plainNumber(typed: string, commaParts = commaPartsThousands, pointParts = false): string {
  const together = typed.replace(/[\s'’]/g, '')
  const [, whole = '', sign, decimals] = /^(.*)([.,])(.*)$/.exec(together) ?? []
  const isApart = (sign === ',' ? commaParts : pointParts) && inGroups.test(together)
  const [left, right] = !sign || isApart || whole.includes(sign) ? [together, ''] : [whole, `.${decimals}`]
  const number = (inGroups.test(left) ? left.replace(/[.,]/g, '') : left) + right
  return isPlain(number) ? number.replace(/^-?(?=\.)/, '$&0') : typed
}
