import { byName } from '../../../kit/texts/byName.ts'
import { isSameName } from '../../../kit/texts/isSameName.ts'
import { searchFields } from '../../../rules/conditions.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { everything } from '../../../wire/search/feedSearch.ts'
import { writeFilterExpression } from '../../../wire/search/filterExpression.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { fetchRows } from '../../feeds/list/fetchRows.ts'
import { fieldText } from '../../feeds/list/searchText.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { wantedValues } from '../../objects/lookup/filterExpression.ts'

/** The records of an object that a filled filter may let pass: what the server can search for itself needn't come here first. */
export async function linkedRows(
  details: ObjDetails,
  filled: string,
  columns: readonly string[],
  until: AbortSignal,
): Promise<Answer<readonly LookupRow[]>> {
  const fields = details.search ? searchFields(details.search) : []
  const wanted = filled ? wantedValues(filled) : new Map<string, string>()
  const conditions = [...wanted].flatMap(([column, value]) => {
    const field = fields.find(({ logicalName }) => isSameName(logicalName, column))
    return field ? [{ column: field.physicalName, operator: '=' as const, values: [value] }] : []
  })
  const query = writeFilterExpression([conditions])
  const answer = await fetchRows(details, { ...everything, query }, undefined, until)
  if (answer.kind !== 'reply') return answer
  // Lists show the first column last, for it is the code of a value. Here that would be the number by which people know the record.
  const read = (row: string): LookupRow => byName({ '': '', ...Object.fromEntries(columns.map((name) => [name, fieldText(row, name)])) })
  return { ...answer, reply: answer.reply?.rows.map(read) ?? [] }
}
