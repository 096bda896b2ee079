import { debug, logged } from '../../../kit/log.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { text as frame } from '../../core/texts.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'
import { change, end, isUnderWay, lookedUp, lookUp, type Order, type Outcome, type Press, pendingPress, press } from './order.ts'
import { showPendingEvent } from './showPendingEvent.ts'

/** Sends the change of a field as soon as those before it are through. */
export const queueChange = (editor: Editor, field: FieldId, since = editor.model.leaving()): void =>
  follow(editor, change(editor.order, field, since))

/** What is typed into a field brings other values along: whatever builds on them waits until they are there. */
export function awaitLookup(editor: Editor, coming: Promise<void>): void {
  follow(editor, lookUp(editor.order))
  void coming.finally(() => follow(editor, lookedUp(editor.order)))
}

/**
 * A button was pressed: it runs when the last change has been applied, and the user is told as long as it has to wait.
 * While another press is pending he is told of that one, and this one is not taken.
 */
export function pressButton(editor: Editor, what: Press): void {
  if (!('formNo' in editor.place)) return
  leaveField(editor)
  const isTaken = !pendingPress(editor.order)
  if (isTaken) follow(editor, press(editor.order, what))
  const pending = isTaken ? editor.order.press : pendingPress(editor.order)
  if (pending) showPendingEvent(editor, pending.event)
}

/** On some phones a tap on a button leaves the focus in the field: what was typed there counts, too. */
export function leaveField({ place }: Editor): void {
  if ('formNo' in place) place.element.querySelector<HTMLElement>(':is(input, select, textarea):focus')?.blur()
}

const waiting = new WeakMap<Editor, (() => void)[]>()

/** Ends when nothing is under way any more. */
export const orderEnded = async (editor: Editor): Promise<void> => {
  if (isUnderWay(editor.order)) await new Promise<void>((end) => waiting.set(editor, [...(waiting.get(editor) ?? []), end]))
}

/** Every step of the order passes here, and whatever runs ends here, however it ended. */
function follow(editor: Editor, order: Order): void {
  const before = editor.order
  editor.order = order
  const isPressed = order.press !== before.press || pendingPress(order) !== pendingPress(before)
  if (isPressed) editor.endWait?.()
  if ((isPressed || order.running !== before.running) && !editor.left.aborted) editor.redraw()
  if (order.running && order.running !== before.running)
    void run(editor, order.running).then((outcome) => {
      // A cancel or delete has taken its place: the order has gone on without this end.
      if (editor.order.running === order.running) follow(editor, end(editor.order, outcome))
    })
  if (isUnderWay(order)) return
  for (const go of waiting.get(editor) ?? []) go()
  waiting.delete(editor)
}

const leaving: readonly Press['event'][] = ['done', 'save', 'next', 'previous', 'finish', 'add', 'open']

/** Something may still be on its way into the form, such as a weight: whoever is done with it says that he can do without. */
async function mayLeave({ place }: Editor, { event }: Press): Promise<boolean> {
  const question = leaving.includes(event) && 'over' in place ? place.askFirst?.() : ''
  return !question || ZynAlert.confirm(question, frame.goOn, text.keepWeighing)
}

async function run(editor: Editor, what: NonNullable<Order['running']>): Promise<Outcome> {
  if (editor.left.aborted) return 'refused'
  debug(() => `Editor ${editor.editorId}: ${JSON.stringify(what)}`)
  const work = async (): Promise<Outcome> => {
    if ('change' in what) return editor.ways.performItemChange(editor, what.change as FieldId)
    if (!(await mayLeave(editor, what.press))) return 'done'
    await editor.ways.presses[what.press.event]?.(editor, what.press)
    return 'done'
  }
  const outcome = await logged('ParentUtil', 'run', work, (error) => void ZynAlert.showAlert(`${text.notDone}\n${error}`))
  return outcome ?? 'refused'
}
