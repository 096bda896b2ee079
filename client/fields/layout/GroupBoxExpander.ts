import expandDrawing from 'lucide-static/icons/chevron-down.svg?raw'
import collapseDrawing from 'lucide-static/icons/chevron-up.svg?raw'
import expandAllDrawing from 'lucide-static/icons/chevrons-down.svg?raw'
import collapseAllDrawing from 'lucide-static/icons/chevrons-up.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import { text } from '../texts.ts'
import type { GroupBox } from './ZynGroupBox.ts'

function toggleAll(boxes: readonly GroupBox[], open: boolean): void {
  for (const box of boxes) box.toggle(open)
}

/** Opens or closes all boxes of a form, as a tap would do with the held one. */
export const expandCollapsGrpBox = (boxes: readonly GroupBox[], held: GroupBox): void => toggleAll(boxes, !held.isOpen())

/** What can be done with the clicked box and with all of them; what has been done already is pale. */
export function showMenu(boxes: readonly GroupBox[], clicked: GroupBox, until: AbortSignal): void {
  const isOpen = clicked.isOpen()
  const all = (open: boolean) => ({
    text: open ? text.expandAll : text.collapseAll,
    icon: icon(open ? expandAllDrawing : collapseAllDrawing),
    style: boxes.every((box) => box.isOpen() === open) ? 'away' : '',
    run: () => toggleAll(boxes, open),
  })
  const one = {
    text: isOpen ? text.collapse : text.expand,
    icon: icon(isOpen ? collapseDrawing : expandDrawing),
    run: () => clicked.toggle(!isOpen),
  }
  new PopupOptions(clicked.id, [one, all(true), all(false)]).show(until, clicked.element.firstElementChild!)
}
