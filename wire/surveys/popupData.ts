import { readEach } from '../../kit/texts/jsonValues.ts'
import type { Exchange } from '../exchange.ts'
import { readListJson } from '../jsonReply.ts'

/** A value that a survey suggests: `id` is put into the field, `value` is what it is called, and all else is shown. */
export type SuggestionRow = Readonly<Record<string, unknown>>

const readRows = (text: string): SuggestionRow[] => readEach('suggestions', readListJson(text, 'DETAILS'), (row) => row)

/** What a column of a survey may be. */
export const popupData: Exchange<{ column: string; object: string }, SuggestionRow[]> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/PopupDataServlet',
  body: 'form',
  parameters: ({ column, object }) => ({
    OUTPUT_FORMAT: 'JSON',
    FIELDNAME: escape(column),
    KEYSTRING: '123',
    CORE_MDL_ID: String(Math.random()),
    OBJ_NAME: object || undefined,
  }),
  read: readRows,
}

/**
 * The rows of a column that scripts of the server have left on the phone. Nothing: they have left none at all; an empty list: none for this
 * column.
 */
export function readKeptRows(text: string | null, column: string): SuggestionRow[] | undefined {
  if (!text || text === 'null') return undefined
  const { DETAILS: entries = [] }: { DETAILS?: Record<string, string>[] } = JSON.parse(text)
  const found = Object.values(entries).find((entry) => column in entry)?.[column]
  return found === undefined ? [] : readRows(found)
}
