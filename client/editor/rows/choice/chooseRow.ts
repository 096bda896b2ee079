import { isChosen } from '../../../../wire/records/detailXml.ts'
import type { Descriptor } from '../../../fields/Descriptor.ts'
import { describeFields } from '../../../fields/describeFields.ts'
import type { FieldId } from '../../../objects/record/fieldKey.ts'
import type { Editor } from '../../Editor.ts'
import { applyScriptAnswer } from '../../order/applyScriptAnswer.ts'
import { forgetChanges } from '../../order/pendingEvents.ts'
import { scriptCall } from '../../order/scriptCall.ts'
import { bringBackParts, removeParts } from '../store/removeParts.ts'

/** Takes a row into the record or gives it up, and lets the object's own rules say what follows. */
export function chooseRow(editor: Editor, formNo: number, domID: string, isWanted: boolean): void {
  const { rows, model } = editor
  const row = rows.get(formNo, domID)
  if (!row || isChosen(row) === isWanted) return
  const tellScript = (): void => {
    const answer = editor.script?.itemchangeData(scriptCall(editor, `Detail${formNo}.${domID}.${isWanted ? 'select' : 'deselect'}`))
    if (answer) applyScriptAnswer(editor, row, answer)
  }
  // The rules read the row among those of its form.
  if (!isWanted) tellScript()
  rows.choose(row, isWanted)
  if (isWanted) {
    bringBackParts(editor, row)
    tellScript()
  } else {
    forgetChanges(editor, formNo, domID)
    removeParts(editor, row)
    const fields = entered(editor, formNo, domID)
    // By its user: an answer that is still on its way would bring them back, and the row with them.
    for (const id of fields) model.type(id, '')
    model.take(fields.map((id) => [id, { error: '' }]))
  }
  // Draws the row, too.
  model.take([])
  editor.redraw()
}

/** Whoever fills in something has chosen the row. What the server fills in chooses nothing. */
export function chooseWhenFilled(editor: Editor, formNo: number, domID: string, fields: readonly Descriptor[], until: AbortSignal): void {
  const { model } = editor
  for (const { name } of fields) {
    const id: FieldId = `Detail${formNo}.${domID}.${name}`
    let before = model.get(id).value
    let seen = model.leaving()
    const follow = ({ value }: { value: string }): void => {
      if (value === before) return
      const isOwn = model.isEntered(id, seen)
      before = value
      seen = model.leaving()
      if (value.trim() && isOwn) chooseRow(editor, formNo, domID, true)
    }
    model.watch(id, follow, until)
  }
}

/** What a user may have typed into the row. The percentage of a tax is no choice of his. */
function entered({ layouts, details, model }: Editor, formNo: number, domID: string): FieldId[] {
  const layout = layouts?.layouts.get(String(formNo))
  const fields = layout ? describeFields(layout, details, formNo, domID) : []
  return fields
    .filter(({ id, hidden, fixed }) => !hidden && !fixed && !model.get(id).protect && !id.includes('tax_perc'))
    .map(({ id }) => id)
}
