import { nameRows } from '../../../../wire/records/formRows.ts'
import type { Editor } from '../../Editor.ts'

/**
 * Takes over what the server or a script says of the row, or the rows, that it was asked about, sparing what was typed since. The user may
 * have gone on to another form meanwhile.
 */
export function takeRows(
  editor: Editor,
  form: number,
  asked: string | readonly string[],
  answer: string,
  since?: number,
  isOwn?: boolean,
): void {
  const { model } = editor
  const current = { formNo: model.formNo, domID: model.domID }
  model.loadDetailXml(form, nameRows(answer, form, [asked].flat()), since, isOwn)
  model.setFormNo(current.formNo)
  model.setDomId(current.domID)
}
