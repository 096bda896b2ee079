import { logged } from '../../../kit/log.ts'
import { type ComponentData, HostComponentLoader, hasLeft } from './HostComponentLoader.ts'
import { openComponentPopup, type PopupManner } from './openComponentPopup.ts'

interface ShownComponent extends Omit<PopupManner, 'leave'> {
  data: ComponentData
  isDashboard?: boolean
  /** `target` is the style of the component's element. */
  styles: PopupManner['styles'] & { target: string }
  hear?: (event: unknown) => void
}

/** What closes the popup of a cached component, by its name. */
const cached = new Map<string, () => void>()

/** Shows a screen of the component host over the page, until the screen is closed or the returned function is called. */
export function showComponent({ data, isDashboard, hear, ...manner }: ShownComponent): () => void {
  const { componentName, targetId, cacheComp } = data
  // There is one of them: it leaves a popup that waits for its page, and comes to its user.
  if (cacheComp === 'true') cached.get(componentName)?.()
  const loader = new HostComponentLoader(componentName, targetId, isDashboard ? 'dashboard' : 'component')
  const target = Object.assign(document.createElement('div'), { id: targetId, className: manner.styles.target })
  const { shown, close } = openComponentPopup(target, { ...manner, leave: loader.leave })
  if (cacheComp === 'true') cached.set(componentName, close)
  const eventHandler = (event: unknown): void => (hasLeft(event) ? close() : hear?.(event))
  Object.assign(loader, { componentData: data, eventHandler })
  void logged('HostComponentLoader', 'load', () => loader.load(shown))
  return close
}
