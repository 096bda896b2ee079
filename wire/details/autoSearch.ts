import { plainText, readWords } from '../../kit/texts/plainText.ts'
import { readXml, textOf } from '../../kit/texts/xml.ts'

/** How a value is compared with what is searched for: `contains` looks for each of its words. Only `equals` minds case and accents. */
export const matchKinds = { contains: 0, equals: 1, startsWith: 2 } as const

/** A search that looks through one field of a form's rows. */
export interface AutoSearch {
  field: string
  /** One of `matchKinds`. */
  match: number
}

/** From the settings of a form for scanning and searching; nothing where its rows aren't searched in this way. */
export function parseAutoSearchMetadata(text: string): AutoSearch | undefined {
  const root = text.startsWith('<AUTO_SEARCH') ? readXml(text) : undefined
  const readValue = (name: string): string => (root ? textOf(root, name).trim() : '')
  const field = readValue('FIELD')
  return field ? { field, match: Number(readValue('MATCH_TYPE')) } : undefined
}

/** Any other kind than those of `matchKinds` matches nothing. */
export function isMatch(value: string | undefined, searched: string, kind: number): boolean {
  if (!searched) return true
  if (value === undefined || kind === matchKinds.equals) return value === searched
  const whole = plainText(value)
  if (kind === matchKinds.contains) return readWords(searched).every((word) => whole.includes(word))
  return kind === matchKinds.startsWith && whole.startsWith(plainText(searched))
}
