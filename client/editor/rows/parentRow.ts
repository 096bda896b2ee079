import type { RowMap } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'

/** The id of the row to which what stands before the user belongs. Parent rows can share a key, so the row that he came from wins. */
export function openParent({ place, details, subFormRows, rows, formNo, openRow }: Editor): string | undefined {
  const form = details.getParentFormNo(formNo)
  if (openRow?.formNo === form) return openRow.domID
  const parent = 'formNo' in place ? subFormRows.parentIn(formNo, place) : undefined
  return rows.of(form).find((one) => subFormRows.parentOf(formNo, one) === parent)?.domID
}

/** The row to which a row of a sub-form belongs; nothing for those that belong to no other. */
export function parentRow({ details, model, subFormRows, rows }: Editor, formNo: number, domID: string): RowMap | undefined {
  if (!details.isSubForm(formNo)) return undefined
  const key = model.get(`Detail${formNo}.${domID}.${subFormRows.parentKeyCol(formNo)}`).value
  const parent = rows.of(details.getParentFormNo(formNo)).find((row) => subFormRows.parentOf(formNo, row) === key)
  return parent && model.buildRowMap(parent.form, parent.domID)
}
