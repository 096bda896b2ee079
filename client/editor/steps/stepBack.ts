import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { pressButton } from '../order/runOrder.ts'
import { offeredButtons } from '../place/offeredButtons.ts'
import { hasOtherParts } from '../rows/store/rowBefore.ts'

/**
 * One step back within the record; false where only the way out of it is left. The phone's own button leads here, too, and
 * whoever presses it in a line doesn't mean to give up the order.
 */
export function stepBack(editor: Editor): boolean {
  const press = pressFor(editor)
  if (press) pressButton(editor, press)
  return press !== undefined
}

function pressFor(editor: Editor): Press | undefined {
  const { place, rows, mode } = editor
  for (const { domID, before } of 'over' in place ? place.entryRows : []) {
    if (!before) continue
    const isTouched = !rows.isAsBefore(before.rows, editor.formNo, domID) || hasOtherParts(editor, editor.formNo, before)
    const event = isTouched && mode !== 'V' ? 'done' : 'cancel'
    return place.kind === 'rows' ? { event, row: domID } : { event }
  }
  return offeredButtons(editor).find(({ name }) => name === 'Previous' || name === 'Done')?.press
}
