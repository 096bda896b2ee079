/**
 * Compares parsed JSON with a table of fields and throws a `CompanyMistake` at the first
 * difference. `kinds` has one test for each kind of value, and the tables name these kinds.
 * `checkEntries` goes through a list and hands each entry to `checkEntry`, which is an assertion,
 * so callers can use the entry's type afterwards.
 */
const isText = (value: unknown): boolean => typeof value === 'string' && value.trim() !== ''
const isRecord = (value: unknown): value is Entry => typeof value === 'object' && value !== null && !Array.isArray(value)
/**
 * Blank texts fail as "text" and in a "list of texts", but a "group of texts" may have empty ones.
 */
const kinds = {
  text: isText,
  'text or null': (value: unknown) => value === null || isText(value),
  number: Number.isFinite,
  'whole number': Number.isInteger,
  'true or false': (value: unknown) => typeof value === 'boolean',
  'list of texts': (value: unknown) => Array.isArray(value) && value.every(isText),
  list: Array.isArray,
  'group of texts': (value: unknown) => isRecord(value) && Object.values(value).every((one) => typeof one === 'string'),
  /** Checked by whoever reads it. */
  value: () => true,
}
type Kind = keyof typeof kinds
type Entry = Record<string, unknown>
/** What each value is; a "?" marks those that may be left out. */
export type Fields<Of> = { [Name in keyof Of]-?: Kind | `${Kind}?` }

/** One line that says which file is wrong, and where. */
export class CompanyMistake extends Error {
  override stack = this.message
}

export function checkEntry<Of>(file: string, entry: unknown, place: string, fields: Fields<Of>): asserts entry is Of {
  const known: Record<string, string> = fields
  // Anything but a record counts as empty, so the first required field is reported as missing.
  const values = isRecord(entry) ? entry : {}
  const name = [values.code, values.name, values.title].find(isText)
  const at = name ? `"${name}"` : place
  // Unknown fields come first: a misspelt optional field would otherwise go unnoticed.
  for (const field of Object.keys(values))
    if (!Object.hasOwn(known, field)) throw new CompanyMistake(`${file}.json: ${at} has "${field}", which means nothing here.`)
  for (const [field, kind] of Object.entries(known)) {
    // Only undefined counts as left out. A null in a "text?" field is still tested, and fails.
    if (kind.endsWith('?') && values[field] === undefined) continue
    const expected = kind.replace('?', '') as Kind
    if (!kinds[expected](values[field])) throw new CompanyMistake(`${file}.json: "${field}" of ${at} must be a ${expected}.`)
  }
}

/** Every entry of a list. */
export function checkEntries<Of>(file: string, entries: unknown, fields: Fields<Of>): asserts entries is Of[] {
  if (!Array.isArray(entries)) throw new CompanyMistake(`${file}.json: expected a list.`)
  for (const [place, entry] of entries.entries()) checkEntry(file, entry, `entry ${place + 1}`, fields)
}
