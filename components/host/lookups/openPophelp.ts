import { endingWith } from '../../../kit/endingWith.ts'
import { leaveRoomForKeyboard } from '../../../kit/keyboard.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { HostPophelpComponent } from './HostPophelpComponent.ts'
import { readLayout } from './readChoices.ts'
import type { Row } from './readLookupItem.ts'

type Inputs =
  | 'dataSource'
  | 'filterName'
  | 'multi_opt'
  | 'filterValue'
  | 'selPophelpDetails'
  | 'layout'
  | 'wanted'
  | 'filterExprInput'
  | 'layoutTemplName'

interface Opening extends Partial<Pick<HostPophelpComponent, Inputs>> {
  /** The chosen values, and their rows. */
  choose(values: readonly string[], rows: readonly Row[]): void
  closed?(): void
  /** The end of the component that asks. */
  until: AbortSignal
}

/** Shows a lookup over the page. What it gives back closes it. */
export function openPophelp({ choose, closed, until, ...inputs }: Opening): () => void {
  const lookup = Object.assign(new HostPophelpComponent(), inputs)
  const panel = Object.assign(document.createElement('section'), { className: 'sheet lookup host-pophelp-panel', role: 'dialog' })
  panel.ariaLabel = lookup.filterName
  panel.append(lookup)
  const shown = endingWith(until)
  const close = (): void => shown.abort()
  let values: readonly string[] = []
  lookup.addEventListener('onSelect', (event) => {
    values = (event as CustomEvent).detail
  })
  lookup.addEventListener('onSelectPophelpDetails', (event) => choose(values, (event as CustomEvent).detail))
  lookup.addEventListener('onClose', close)
  // Where several are chosen, a tap beside the list would lose them.
  const takesSeveral = lookup.multi_opt === '1' || readLayout(lookup.layout).isTree
  openPopup(panel, { glass: 'bgGlass', dismiss: close, outside: !takesSeveral, until: shown.signal })
  shown.signal.addEventListener('abort', () => closed?.())
  leaveRoomForKeyboard(panel, shown.signal)
  return close
}
