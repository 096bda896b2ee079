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
