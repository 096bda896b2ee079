import type { ObjFormDetails } from '../../wire/formDetails.ts'
import type { ObjDetails } from './ObjDetails.ts'

/** What the header of a form tells of a record, each piece followed by "-": "Party{cust_code}-Date{tran_date}-". */
export const keyInfoText = ({ keyInfo }: ObjFormDetails): string =>
  keyInfo
    .split(/[,:]/)
    .filter((piece) => piece.trim())
    .map((piece) => `${piece}-`)
    .join('')

/** The key fields of the object's records, each followed by ":". */
export const keyFieldNames = ({ formPKFields }: ObjDetails): string => formPKFields.get('1')?.replaceAll(',', ':') ?? ''
