import { taxForm } from '../../../../wire/records/taxes.ts'
import type { Editor, RowBefore } from '../../Editor.ts'
import { forget } from '../../order/order.ts'

/** The form of a row, and those whose rows change with it: taxes lie in the row that they belong to. */
const formsAround = ({ subFormRows, taxed }: Editor, formNo: number): number[] =>
  formNo === taxForm && taxed ? [formNo, taxed.row.formNo] : [formNo, ...subFormRows.formsOf(formNo)]

export const noteBefore = (editor: Editor, formNo: number, isNew: boolean): RowBefore => ({
  isNew,
  order: editor.order,
  rows: editor.rows.snapshot(formsAround(editor, formNo)),
})

/** Whether something in the forms that belong to the row is another now. */
export const hasOtherParts = ({ rows, subFormRows }: Editor, formNo: number, { rows: before }: RowBefore): boolean =>
  subFormRows.formsOf(formNo).some((form) => !rows.isAsBefore(before, form))

/** Puts a form, with what belongs to its rows, back as it was; only one of its rows where `domID` is named. */
export function restore(editor: Editor, formNo: number, { rows, order }: RowBefore, domID?: string): void {
  if (domID === undefined) {
    for (const form of formsAround(editor, formNo)) editor.order = forget(editor.order, `Detail${form}.`, order)
    editor.rows.restore(rows)
  } else {
    editor.order = forget(editor.order, `Detail${formNo}.${domID}.`, order)
    editor.rows.restoreRow(rows, formNo, domID)
  }
  editor.isOutdated = false
}
