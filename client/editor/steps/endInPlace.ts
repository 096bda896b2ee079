import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Editor } from '../Editor.ts'
import { checkForm } from '../place/checkForm.ts'
import { chooseRow } from '../rows/choice/chooseRow.ts'
import { confirmAtOnce } from '../rows/choice/confirmAtOnce.ts'
import { isChoice } from '../rows/choice/offerRows.ts'
import { closeInPlace, openInList } from '../rows/inPlace.ts'
import { restore } from '../rows/store/rowBefore.ts'

/**
 * The user is done with the row that stands open in its list, if there is one. False: something is wrong in it. Who has only looked at a
 * row that is offered hasn't chosen it, unless he says so (`isWanted`).
 */
export function endInPlace(editor: Editor, isWanted = false): boolean {
  const { formNo, place, rows } = editor
  const open = openInList(place)
  if (!open) return true
  const row = rows.get(formNo, open.domID)
  if (isWanted || (row && isChosen(row))) {
    if (!checkForm(editor, open.domID)) return false
    if (isChoice(editor, formNo)) chooseRow(editor, formNo, open.domID, true)
    confirmAtOnce(editor, formNo, open.domID)
  }
  closeInPlace(editor)
  return true
}

/** The row that stands open in its list is as it was before; a new one goes. */
export function cancelInPlace(editor: Editor): void {
  const { formNo, place, model } = editor
  const { domID, before } = openInList(place) ?? {}
  if (!domID || !before) return
  restore(editor, formNo, before, domID)
  if (before.isNew) model.clear(formNo, domID)
  closeInPlace(editor)
}
