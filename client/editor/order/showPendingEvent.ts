import { beginWait } from '../../../kit/popups/busy.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'
import type { Press } from './order.ts'
import { removePendingEventName } from './pendingEvents.ts'

/** Tells the user what he must wait for. "Move On" ends the waiting, and sends nothing. */
export function showPendingEvent(editor: Editor, event: Press['event']): void {
  editor.endWait?.()
  const moveOn = document.createElement('button')
  moveOn.className = 'button'
  moveOn.textContent = text.moveOn
  const wait = beginWait(fillIn(text.waiting, event), moveOn)
  editor.endWait = () => {
    editor.endWait = undefined
    wait.end()
  }
  moveOn.addEventListener('click', () => {
    editor.endWait?.()
    removePendingEventName(editor, event)
  })
}
