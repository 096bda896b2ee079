import type { DetailRow } from '../../../../wire/records/detailXml.ts'
import type { Editor } from '../../Editor.ts'
import { giveOwnKey } from './giveOwnKey.ts'

/** Rows that their user has changed or added at one stroke are his change: he is asked before it is lost. */
export function enterRows(editor: Editor, entered: readonly DetailRow[]): void {
  const { model, rows } = editor
  for (const row of entered) {
    const { form, domID, fields } = row
    const known = rows.get(form, domID)?.fields
    if (!known) rows.store(giveOwnKey(editor, row))
    const changed = [...fields].filter(([name, { value, xml }]) => known && xml === undefined && (known.get(name)?.value ?? '') !== value)
    for (const [name, { value }] of changed) model.type(`Detail${form}.${domID}.${name}`, value)
  }
}
