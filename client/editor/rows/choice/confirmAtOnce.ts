import { isChosen } from '../../../../wire/records/detailXml.ts'
import type { Editor } from '../../Editor.ts'
import { queueChange } from '../../order/runOrder.ts'
import { checkFields, openFields } from '../../place/openFields.ts'
import { choiceMode } from './offerRows.ts'

/**
 * What is chosen by a tap or a scan is confirmed row by row: as soon as nothing is missing in one, or when it has been given up. Such a
 * choice waits its turn among the changes of fields, and the next one needn't wait for the server.
 */
export function confirmAtOnce(editor: Editor, formNo: number, domID: string): void {
  const row = editor.rows.get(formNo, domID)
  if (!row || !['S', 'E'].includes(choiceMode(editor, formNo) ?? '')) return
  const isWanted = isChosen(row)
  if (isWanted && checkFields(editor, openFields(editor, domID)).some(([, { error }]) => error)) return
  queueChange(editor, `Detail${formNo}.${domID}.${isWanted ? 'select' : 'deselect'}`)
}
