import type { Editor } from '../Editor.ts'
import type { RowMap } from './SubFormRowStore.ts'

/** The id of the row to which what stands before the user belongs. Two rows may have the same key: he came from his own. */
export function openParent({ place, details, subFormRows, formNo, openRow }: Editor): string | undefined {
  const form = details.getParentFormNo(formNo)
  if (openRow?.formNo === form) return openRow.domID
  const parent = 'formNo' in place ? subFormRows.parentIn(formNo, place) : undefined
  return subFormRows.get(form).find((one) => subFormRows.parentOf(formNo, one) === parent)?.domID
}

/** The row to which a row of a sub-form belongs; nothing for those that belong to no other. */
export function parentRow({ details, model, subFormRows }: Editor, formNo: number, domID: string): RowMap | undefined {
  if (!details.isSubForm(formNo)) return undefined
  const key = subFormRows.parentOf(formNo, model.buildRowMap(formNo, domID))
  return subFormRows.get(details.getParentFormNo(formNo)).find((row) => subFormRows.parentOf(formNo, row) === key)
}
