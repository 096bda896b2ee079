import { readCustomRows } from '../../../wire/records/customRows.ts'
import { readFieldKey } from '../../objects/record/fieldKey.ts'
import type { FieldKind } from '../FieldKind.ts'
import { faultOfCell, isCustomRows } from '../values/checkField.ts'
import { drawCustomRows, tidyCustomRows } from '../widgets/drawCustomRows.ts'

/** A small table in one field. */
export const customRows: FieldKind = {
  name: 'customRows',
  fits: isCustomRows,
  draw(field, state, entry) {
    const { form, domID } = readFieldKey(field.id)
    return drawCustomRows(field, state.value, {
      place: { form, domID },
      isLocked: entry.isLocked(state),
      type: (value) => entry.type(value),
      choose: (value) => entry.choose(value),
      left(row, column, before) {
        entry.type(tidyCustomRows(entry.value))
        const { columns, rows } = readCustomRows(entry.value)
        const cells = rows.get(row)
        // It may have been left because its row was taken out.
        if (!cells) return
        const came = readCustomRows(entry.context.model.cameWith(field.id)).rows.get(row)
        const isWrong = faultOfCell(columns.find(({ name }) => name === column)!, cells[column]!, came?.[column])
        if (isWrong) entry.findFault()
        else entry.context.changed(`Detail${form}.${domID}.${row}.${column}`, before)
      },
    })
  },
  tidy: tidyCustomRows,
  words: () => '',
}
