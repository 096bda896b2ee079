import { isDeleted } from '../../../../wire/records/detailXml.ts'
import type { RecordRow } from '../../../objects/record/RowStore.ts'
import type { Editor } from '../../Editor.ts'

/**
 * What belongs to a row that has gone from the record goes with it, unless it belongs to another as well. Gives the forms in which nothing
 * has the key of the row any more.
 */
export function removeParts({ rows, subFormRows }: Editor, row: RecordRow): number[] {
  const isShared = (form: number): boolean =>
    rows.of(row.form).some((one) => subFormRows.parentOf(form, one) === subFormRows.parentOf(form, row))
  const forms = subFormRows.formsOf(row.form).filter((form) => subFormRows.parentKeyCol(form) && !isShared(form))
  const parts = forms.flatMap((form) => rows.of(form, subFormRows.parentOf(form, row)))
  for (const { form, domID } of parts) rows.remove(form, domID)
  row.removed = parts
  return forms
}

/**
 * The row is wanted after all: what was booked with it comes back, and has its key, which its user may have to type anew. What he had only
 * entered there is gone, like his values in the row itself.
 */
export function bringBackParts({ rows, model, subFormRows }: Editor, row: RecordRow): void {
  for (const { form, domID } of row.removed ?? []) {
    const booked = rows.get(form, domID)
    if (!booked || !isDeleted(booked)) continue
    rows.choose(booked, true)
    model.take([[`Detail${form}.${domID}.${subFormRows.parentKeyCol(form)}`, { value: subFormRows.parentOf(form, row) }]])
  }
  row.removed = undefined
}
