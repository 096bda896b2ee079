import { debug, logged } from '../../kit/log.ts'
import type { FieldId } from '../objects/fieldKey.ts'
import type { Editor } from './Editor.ts'
import { change, end, type Order, type Press, pendingPress, press } from './order.ts'
import { showPendingEvent } from './showPendingEvent.ts'

/** Sends the change of a field as soon as those before it are through. */
export const sendChange = (editor: Editor, field: FieldId): void => follow(editor, change(editor.order, field))

/** A button was pressed: it runs when the last change has been applied. While another press is pending the user is told of that one. */
export function pressButton(editor: Editor, what: Press): void {
  const { place, order } = editor
  if (place.kind === 'opening' || place.kind === 'broken') return
  const next = press(order, what)
  if (next === order) showPendingEvent(editor, pendingPress(order)!.event)
  else follow(editor, next)
}

/** Every step of the order passes here, and whatever runs ends here, however it ended. */
function follow(editor: Editor, order: Order): void {
  const before = editor.order.running
  editor.order = order
  if (order.running !== before && !editor.left.aborted) editor.redraw()
  if (order.running && order.running !== before)
    void run(editor, order.running).then((applied) => follow(editor, end(editor.order, applied)))
}

async function run(editor: Editor, what: NonNullable<Order['running']>): Promise<boolean> {
  if (editor.left.aborted) return false
  debug(() => `Editor ${editor.editorId}: ${JSON.stringify(what)}`)
  const applied = await logged('ParentUtil', 'run', async () => {
    if ('change' in what) return editor.ways.performItemChange(editor, what.change as FieldId)
    await editor.ways.presses[what.press.event]?.(editor, what.press)
    return true
  })
  return applied ?? false
}
