import type { Editor } from '../Editor.ts'
import { forget, type Press, pendingPress } from './order.ts'

/** The press that is under way or waits; empty when there is none. */
export const getPendingEventName = ({ order }: Editor): Press['event'] | '' => pendingPress(order)?.event ?? ''

/** Whether a press would be taken now. */
export const handleMultipleEvents = (editor: Editor): boolean => getPendingEventName(editor) === ''

/** Takes back a press that still waits for a change. A press that runs already ends by itself. */
export function removePendingEventName(editor: Editor, event: string): void {
  const { press, ...order } = editor.order
  if (press?.event !== event) return
  editor.order = order
  editor.redraw()
}

/** Nothing follows from the values of a row that is deleted. */
export function forgetChanges(editor: Editor, formNo: number, domID: string): void {
  editor.order = forget(editor.order, `Detail${formNo}.${domID}.`)
}
