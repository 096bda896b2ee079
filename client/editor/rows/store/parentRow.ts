import { taxForm } from '../../../../wire/records/taxes.ts'
import type { RowMap } from '../../../objects/record/FormDataModel.ts'
import type { Editor } from '../../Editor.ts'

/** The form to whose rows those of a sub-form belong. */
export const parentForm = ({ details, taxed }: Editor, formNo: number): number =>
  formNo === taxForm && taxed ? taxed.row.formNo : details.getParentFormNo(formNo)

/** The id of the row to which the current sub-form belongs. Parent rows can share a key, so the row that the user came from wins. */
export function openParent({ place, details, subFormRows, rows, formNo, openRow, taxed }: Editor): string | undefined {
  if (formNo === taxForm) return taxed?.row.domID
  const form = details.getParentFormNo(formNo)
  if (openRow?.formNo === form) return openRow.domID
  const parent = 'formNo' in place ? subFormRows.parentIn(formNo, place) : undefined
  return rows.of(form).find((one) => subFormRows.parentOf(formNo, one) === parent)?.domID
}

/** The row to which a row of a sub-form belongs; undefined for rows of other forms. */
export function parentRow({ details, model, subFormRows, rows, taxed }: Editor, formNo: number, domID: string): RowMap | undefined {
  if (formNo === taxForm) return taxed && model.buildRowMap(taxed.row.formNo, taxed.row.domID)
  if (!details.isSubForm(formNo)) return undefined
  const key = rows.get(formNo, domID)?.fields.get(subFormRows.parentKeyCol(formNo))?.value ?? ''
  const parent = rows.of(details.getParentFormNo(formNo)).find((row) => subFormRows.parentOf(formNo, row) === key)
  return parent && model.buildRowMap(parent.form, parent.domID)
}
