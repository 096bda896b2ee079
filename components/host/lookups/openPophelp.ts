import { leaveRoomForKeyboard } from '../../../kit/keyboard.ts'
import { openPopup } from '../../../kit/popup.ts'
import { HostPophelpComponent } from './HostPophelpComponent.ts'
import type { Row } from './readChoices.ts'

type Inputs =
  'dataSource' | 'filterName' | 'multi_opt' | 'filterValue' | 'selPophelpDetails' | 'layout' | 'filterExprInput' | 'layoutTemplName'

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
  const ended = new AbortController()
  const end = (): void => {
    if (ended.signal.aborted) return
    ended.abort()
    close()
    closed?.()
  }
  let values: readonly string[] = []
  lookup.addEventListener('onSelect', (event) => {
    values = (event as CustomEvent).detail
  })
  lookup.addEventListener('onSelectPophelpDetails', (event) => choose(values, (event as CustomEvent).detail))
  lookup.addEventListener('onClose', end)
  // A tap beside it would lose what has been chosen.
  const close = openPopup(panel, { glass: 'bgGlass', dismiss: end, outside: lookup.multi_opt !== '1', until })
  until.addEventListener('abort', end, { signal: ended.signal })
  leaveRoomForKeyboard(panel, ended.signal)
  return end
}
