import type { RecordRow } from '../../../objects/record/RowStore.ts'
import type { Editor } from '../../Editor.ts'

/** What belongs to a row that has gone from the record goes with it, unless it belongs to another as well. */
export function removeParts({ rows, subFormRows }: Editor, row: RecordRow): void {
  for (const form of subFormRows.formsOf(row.form).filter(subFormRows.parentKeyCol)) {
    const key = subFormRows.parentOf(form, row)
    const isShared = rows.of(row.form).some((one) => subFormRows.parentOf(form, one) === key)
    if (!isShared) for (const part of rows.of(form, key)) rows.remove(form, part.domID)
  }
}
