import { type DetailRow, isDeleted } from '../../../../wire/records/detailXml.ts'
import type { Editor } from '../../Editor.ts'
import { giveOwnKey } from './giveOwnKey.ts'

/**
 * Rows that their user has changed or added at one stroke are his change: he is asked before it is lost. New ones belong to `parent` where
 * they don't say themselves to which row.
 */
export function enterRows(editor: Editor, entered: readonly DetailRow[], parent = ''): void {
  const { model, rows, subFormRows } = editor
  for (const row of entered) {
    const { form, domID, fields } = row
    const known = rows.get(form, domID)
    if (!known) {
      const column = subFormRows.parentKeyCol(form)
      const key = column && !fields.get(column)?.value ? [[column, { attributes: {}, value: parent }] as const] : []
      rows.store(giveOwnKey(editor, { ...row, fields: new Map([...fields, ...key]) }))
      // The server has looked at them as they are: asked again when one is opened, it would put its usual price over this one.
      rows.get(form, domID)!.asked = []
    }
    // Until the record is booked the server still has what its user has taken out.
    if (!known || isDeleted(known)) continue
    const changed = [...fields].filter(([name, { value, xml }]) => xml === undefined && (known.fields.get(name)?.value ?? '') !== value)
    for (const [name, { value }] of changed) model.type(`Detail${form}.${domID}.${name}`, value)
  }
}
