import { readList } from '../../../kit/texts/lists.ts'
import type { BusinessObject, Form } from '../businessObject.ts'
import type { NamedError } from '../errors.ts'
import type { Row } from './recipes.ts'

/** Whether the rows of a form belong to rows of another one. */
export const isSubForm = ({ subForms }: BusinessObject, formNo: number): boolean => readList(subForms).includes(String(formNo))

/** The nearest form before it that is no sub-form: its rows have the others. */
function parentForm(object: BusinessObject, formNo: number): number {
  let parent = formNo
  while (isSubForm(object, parent)) parent--
  return parent
}

/** The form after this one for whoever goes on from form to form; 0 when there is none. */
export const formAfter = (object: BusinessObject, formNo: number): number =>
  object.forms.findIndex((_, index) => index >= formNo && !isSubForm(object, index + 1)) + 1

/** The form before it; 0 when there is none. */
export const formBefore = (object: BusinessObject, formNo: number): number =>
  object.forms.findLastIndex((_, index) => index < formNo - 1 && !isSubForm(object, index + 1)) + 1

/** The columns by which a row belongs to another, or others to it. */
export const isLink = ({ parentKeyCol }: Form, { name, key }: Form['columns'][number]): boolean => key === true || name === parentKeyCol

/** What is wrong with the place of a row within its record. */
export function misplaced(object: BusinessObject, formNo: number, row: Row, record: Row[][]): NamedError[] {
  const { parentKeyCol = '', title } = object.forms[formNo - 1]!
  if (!isSubForm(object, formNo) || !parentKeyCol) return []
  const parent = parentForm(object, formNo)
  const [{ title: of }, key] = [object.forms[parent - 1]!, row[parentKeyCol]]
  const owners = record[parent - 1]!.filter((one) => one[parentKeyCol] === key).length
  return owners === 1 ? [] : [{ type: 'E', description: `"${title}": there ${owners ? 'are several' : 'is no'} "${key}" in "${of}".` }]
}

/** A row under the key that its parent has now. */
export function follow(object: BusinessObject, formNo: number, row: Row, before: Row[][], now: Row[][]): Row {
  const { parentKeyCol = '' } = object.forms[formNo - 1]!
  if (!isSubForm(object, formNo) || !parentKeyCol) return row
  const parent = parentForm(object, formNo) - 1
  const place = before[parent]!.findIndex((one) => one[parentKeyCol] === row[parentKeyCol])
  return { ...row, [parentKeyCol]: now[parent]![place]![parentKeyCol]! }
}
