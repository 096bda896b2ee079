import { readObject } from '../../kit/texts/readObject.ts'
import type { Options } from '../../wire/details/formMetadata.ts'

export interface TagKind {
  code: string
  label: string
  colour: string
}

/** "Likes,green": the words end at the first comma. */
function readKind(code: string, text: string): TagKind {
  const comma = text.indexOf(',')
  return { code, label: text.slice(0, Math.max(comma, 0)).trim(), colour: text.slice(comma + 1).trim() }
}

/** The first one is that of new tags. */
export const readKinds = (json: string): TagKind[] =>
  Object.entries(readObject(json) ?? {}).map(([code, text]) => readKind(code, String(text)))
export const kindsOfOptions = (options: Options): TagKind[] => options.map(([shown, kept]) => readKind(kept, shown))
