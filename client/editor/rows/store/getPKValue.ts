import { readList } from '../../../../kit/texts/lists.ts'
import type { RowMap } from '../../../objects/record/FormDataModel.ts'

/** The values of a row's key fields, joined by "~". */
export const getPKValue = (row: RowMap, keyFields: string): string =>
  readList(keyFields, keyFields.includes('~') ? '~' : ':')
    .map((field) => row[field] ?? '')
    .join('~')
