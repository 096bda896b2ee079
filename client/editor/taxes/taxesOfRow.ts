import { changeTaxes, isRecalculated, setRecalculated, taxField, taxForm, taxRows } from '../../../wire/records/taxes.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { forget } from '../order/order.ts'

/** The field in which the taxes of a row lie. */
export const taxFieldOf = ({ formNo, domID }: { formNo: number; domID: string }): FieldId => `Detail${formNo}.${domID}.${taxField}`

export const taxesOfRow = ({ rows }: Editor, formNo: number, domID: string): string =>
  rows.get(formNo, domID)?.fields.get(taxField)?.xml ?? ''

const isEntered = ({ fields }: RecordRow): boolean => [...fields.values()].some(({ changed }) => changed !== undefined)

/** Puts taxes that somebody has changed back into their row: there they are sent and kept. */
export function keepTaxes(editor: Editor): void {
  const { taxed, rows, model } = editor
  const taxes = taxed ? rows.of(taxForm) : []
  // A tax that has been cancelled since is put back, too.
  if (!taxed || !(taxed.isKept || taxes.some(isEntered))) return
  taxed.isKept = true
  const { formNo, domID } = taxed.row
  const xml = taxesOfRow(editor, formNo, domID)
  const now = changeTaxes(xml, taxes)
  if (now !== changeTaxes(xml, [])) model.putElements(taxFieldOf(taxed.row), now)
}

/** What its user has entered is to stand: else the next change of the row would put the server's taxes in its place. */
export function holdTaxes(editor: Editor): void {
  const { taxed, model } = editor
  const xml = taxed ? taxesOfRow(editor, taxed.row.formNo, taxed.row.domID) : ''
  if (taxed && isRecalculated(xml)) model.putElements(taxFieldOf(taxed.row), setRecalculated(xml, false))
}

/** Takes the taxes out of their row for as long as their user is busy with them. */
export const takeTaxes = (editor: Editor, { formNo, domID }: { formNo: number; domID: string }): void =>
  editor.rows.showTaxes(taxRows(taxesOfRow(editor, formNo, domID)))

/** Their user goes on to something else. */
export function leaveTaxes(editor: Editor): void {
  if (!editor.taxed) return
  keepTaxes(editor)
  editor.rows.showTaxes([])
  editor.taxed = undefined
  // What the server still hasn't heard of them it can't be told any more, and nobody is to wait for it in another row.
  editor.order = forget(editor.order, `Detail${taxForm}.`)
}
