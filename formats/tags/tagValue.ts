import { text as fields } from '../../client/fields/texts.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'

/** A short text with its kind: "type:K1:Arabica". */
export interface Tag {
  kind: string
  text: string
}
/** An entry that is no tag is a text: it is shown as it stands, and stays. */
export type TagEntry = Tag | string

export const isTag = (entry: TagEntry): entry is Tag => typeof entry !== 'string'

function readEntry(entry: string): TagEntry {
  const [type, kind, ...text] = entry.split(':')
  return type === 'type' && kind !== undefined && text.length ? { kind, text: text.join(':') } : entry
}

export const readTags = (value: string): TagEntry[] => value.split(',').filter(Boolean).map(readEntry)

const writeTags = (entries: readonly TagEntry[]): string =>
  entries.map((entry) => (isTag(entry) ? `type:${entry.kind}:${entry.text}` : entry)).join(',')

const colon = ':'
/** Commas part tags, and colons the parts of one: a text that has one can't be a tag. */
export function sortTyped(typed: string): { tags: string; others: string } {
  const texts = typed.split(',')
  const pick = (isWrong: boolean): string => texts.filter((text) => text.includes(colon) === isWrong).join(',')
  return { tags: pick(false), others: pick(true) }
}

/**
 * What can't be kept of a tag that was typed. It stays as it is for its user to mend: "10:30" without its colon would be another time.
 * `came`: the tags with which the record came.
 */
export function faultOfTags(value: string, came: string): string {
  const old = new Set(came.split(','))
  const wrong = value
    .split(',')
    .map(readEntry)
    .find((entry) => isTag(entry) && entry.text.includes(colon) && !old.has(writeTags([entry])))
  return wrong && isTag(wrong) ? `${wrong.text.trim()}: ${fillIn(fields.noSign, colon)}` : ''
}

const changeTag = (value: string, position: number, change: Partial<Tag>): string =>
  writeTags(readTags(value).map((entry, at) => (at === position && isTag(entry) ? { ...entry, ...change } : entry)))

export const setKind = (value: string, position: number, kind: string): string => changeTag(value, position, { kind })
export const setText = (value: string, position: number, text: string): string =>
  changeTag(value, position, { text: text.replaceAll(',', '') })
export const removeAt = (value: string, position: number): string => writeTags(readTags(value).filter((_, at) => at !== position))

/** Blanks around a text stay only while somebody types it. */
export const tidyTags = (value: string): string =>
  writeTags(readTags(value).map((entry) => (isTag(entry) ? { ...entry, text: entry.text.trim() } : entry)))

/** The value with all tags that were typed or pasted, but for those that it has already. */
export function addTags(value: string, typed: string, kind: string): string {
  const entries = readTags(value)
  for (const one of typed.split(',')) {
    const text = one.trim()
    if (text && !entries.some((entry) => isTag(entry) && entry.text.trim() === text)) entries.push({ kind, text })
  }
  return writeTags(entries)
}
