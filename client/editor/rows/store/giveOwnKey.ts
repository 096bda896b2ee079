import { type DetailRow, isProtected } from '../../../../wire/records/detailXml.ts'
import { describeFields } from '../../../fields/describeFields.ts'
import type { Editor } from '../../Editor.ts'

/**
 * Gives a new row a key that no other has, where its user can't: the row that the phone keeps for the time without a network
 * bears the number that it was first asked for with, and two lines would share what belongs to one of them.
 */
export function giveOwnKey({ details, layouts, subFormRows, rows }: Editor, row: DetailRow): DetailRow {
  const { form, domID } = row
  const fields = new Map(row.fields)
  const layout = layouts?.layouts.get(String(form))
  const described = layout ? describeFields(layout, details, form, domID) : []
  for (const column of new Set(subFormRows.formsOf(form).map(subFormRows.parentKeyCol))) {
    const field = { value: '', attributes: {}, ...fields.get(column) }
    const isFixed = isProtected(field) || described.some(({ name, fixed }) => name === column && fixed)
    const taken = rows.of(form).map((one) => one.fields.get(column)?.value ?? '')
    if (!column || !isFixed || (field.value && !taken.includes(field.value))) continue
    fields.set(column, { ...field, value: String(Math.max(0, ...taken.map((key) => Number(key) || 0)) + 1) })
  }
  return { ...row, fields }
}
