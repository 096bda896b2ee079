import type { Editor, RowBefore } from '../Editor.ts'
import { forget } from '../order/order.ts'

export const noteBefore = ({ order, subFormRows, rows }: Editor, formNo: number, isNew: boolean): RowBefore => ({
  ...{ isNew, unheard: order.unheard, rows: rows.snapshot([formNo, ...subFormRows.formsOf(formNo)]) },
})

/** Whether something in the forms that belong to the row is another now. */
export const hasOtherParts = ({ rows, subFormRows }: Editor, formNo: number, { rows: before }: RowBefore): boolean =>
  subFormRows.formsOf(formNo).some((form) => !rows.isAsBefore(before, form))

/** Puts a form, with what belongs to its rows, back as it was; only one of its rows where `domID` is named. */
export function restore(editor: Editor, formNo: number, { rows, unheard }: RowBefore, domID?: string): void {
  if (domID === undefined) {
    for (const form of [formNo, ...editor.subFormRows.formsOf(formNo)]) editor.order = forget(editor.order, `Detail${form}.`, unheard)
    editor.rows.restore(rows)
  } else {
    editor.order = forget(editor.order, `Detail${formNo}.${domID}.`, unheard)
    editor.rows.restoreRow(rows, formNo, domID)
  }
  editor.isOutdated = false
}
