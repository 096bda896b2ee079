import { nameRow } from '../../../../wire/records/formRows.ts'
import type { Editor } from '../../Editor.ts'

/**
 * Takes over what the server or a script says of a row, sparing what was typed since it was asked. The user may have gone on to another
 * form meanwhile.
 */
export function takeRows(editor: Editor, form: number, domID: string, answer: string, since?: number): void {
  const { model } = editor
  const current = { formNo: model.formNo, domID: model.domID }
  model.loadDetailXml(form, nameRow(answer, form, domID), since)
  model.setFormNo(current.formNo)
  model.setDomId(current.domID)
}
