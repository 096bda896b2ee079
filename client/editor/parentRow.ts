import type { Editor } from './Editor.ts'
import type { RowMap } from './SubFormRowStore.ts'

/** The row to which a row of a sub-form belongs; nothing for those that belong to no other. */
export function parentRow({ details, model, subFormRows }: Editor, formNo: number, domID: string): RowMap | undefined {
  if (!details.isSubForm(formNo)) return undefined
  const key = subFormRows.parentOf(formNo, model.buildRowMap(formNo, domID))
  return subFormRows.get(details.getParentFormNo(formNo)).find((row) => subFormRows.parentOf(formNo, row) === key)
}
