import { html, render } from 'lit'
import drawing from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { onPage } from '../../../kit/window.ts'
import { listenToRow } from '../../core/frame/gestures/rowGestures.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import { expandCollapsGrpBox, showMenu } from './GroupBoxExpander.ts'

export interface GroupBox {
  element: HTMLElement
  /** The text of its header. */
  id: string
  isOpen(): boolean
  toggle(open: boolean): void
}

/** How a box is used whose rows are shown one group at a time: then there is nothing to be done with all boxes at once. */
interface SingleGroup {
  /** Stands in the header, after its text. */
  mark: HTMLElement
  /** The user has opened it, or closed it. */
  toggled(open: boolean): void
}

const boxes = new WeakMap<Element, GroupBox>()
const boxesBeside = ({ element }: GroupBox): GroupBox[] =>
  [...(element.parentElement?.children ?? [])].flatMap((one) => boxes.get(one) ?? [])

/** A box with a header that opens and closes it. */
export function createGroupBox(header: string, content: Content, open: boolean, until: AbortSignal, single?: SingleGroup): GroupBox {
  const element = Object.assign(document.createElement('section'), { className: 'groupBox' })
  const box: GroupBox = { element, id: header, isOpen: () => element.classList.contains('open'), toggle }
  const press = (): void => {
    toggle(!box.isOpen())
    single?.toggled(box.isOpen())
  }
  render(
    html`
      <h2 class="groupBoxHeaderPnl">
        <button class="groupBxTgglBtn" @click=${press}>
          <span class="groupBxHeaderLbl">${header}</span>${single?.mark}${icon(drawing)}
        </button>
      </h2>
      <div class="groupBoxVPnl"><div class="grpBoxfreeFormContents groupContainer">${content}</div></div>`,
    element,
  )
  const button = element.querySelector('button')!
  if (!single) {
    boxes.set(element, box)
    listenToRow(button, { onLongPress: () => onContextMenu(box, until), actions: () => ({ left: [], right: [] }) })
  }
  toggle(open)
  return box

  function toggle(open: boolean): void {
    element.classList.toggle('open', open)
    button.ariaExpanded = String(open)
    if (!open) return
    // Maps that were drawn in a closed box had no size. A fault in a map doesn't take the form along.
    for (const refresh of ['refreshMap', 'refreshBipolarMap']) logged('ZynGroupBox', refresh, () => onPage(refresh)?.())
  }
}

/** The header was held, or clicked with the other button: a browser shows what can be done, a finger does it with all boxes. */
function onContextMenu(box: GroupBox, until: AbortSignal): void {
  if (session.page.callerInterface === 'BROWSER') showMenu(boxesBeside(box), box, until)
  else expandCollapsGrpBox(boxesBeside(box), box)
}
