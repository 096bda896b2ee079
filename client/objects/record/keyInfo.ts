import { readList } from '../../../kit/texts/lists.ts'
import type { ObjFormDetails } from '../../../wire/details/formDetails.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'

/** Which values of a record the header of a form tells, and under which words: "Party{cust_code}:order_no". */
export const readKeyInfo = ({ keyInfo }: Pick<ObjFormDetails, 'keyInfo'>): { label: string; column: string }[] =>
  keyInfo.split(/[,:]/).flatMap((piece) => {
    const [, label = '', column = piece] = /^(.*)\{(.*)\}/.exec(piece) ?? []
    return column.trim() ? [{ label: label.trim(), column: column.trim() }] : []
  })

/** The key fields of the object's records, each followed by ":". */
export const keyFieldNames = ({ formPKFields }: ObjDetails): string => formPKFields.get('1')?.replaceAll(',', ':') ?? ''

/**
 * The values of a record's key fields, as `say` has them. Where one is missing, they are taken from the text of the whole key, although
 * nobody can tell the ":" of "08:30" there from the one behind each value.
 */
export function keyValues(key: string, names: string, say: (name: string) => string): string[] {
  const said = readList(names, ':').map(say)
  return said.length && said.every(Boolean) ? said : readList(key, ':')
}
