import { render } from 'lit'
import { debug, logged } from '../../../kit/log.ts'
import { type EntryHolder, leaveEntry } from '../../../kit/openEntries.ts'
import { onPage } from '../../../kit/window.ts'
import { drawFailure } from '../frame/lists/drawEmpty.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { text } from '../texts.ts'
import { hostLoaded, isHostThere } from './componentHost.ts'

/** What the component host is told. A component that is cached comes back as it was left. */
export interface ComponentData {
  componentName: string
  targetId: string
  cacheComp?: 'true' | 'false'
  data?: unknown
  [more: string]: unknown
}

/** Its user has gone out by the component's own way. */
export const hasLeft = (event: unknown): boolean => (event as { id?: unknown } | undefined)?.id === 'left'

/** The page functions that end a component: one that is cached is only put aside. */
const endings = {
  component: { true: 'detachComponent', false: 'destroyComponent' },
  dashboard: { true: 'detachDashboard', false: 'detroyDashboard' },
} as const

/** Places a screen of the component host into an element of the page. The screen ends with the page or popup that holds the element. */
export class HostComponentLoader {
  componentData: ComponentData
  eventHandler?: (event: unknown) => void
  /** The component, once it has been placed. */
  instance?: EntryHolder & { goBack?(): void }

  constructor(
    readonly componentName: string,
    readonly targetId: string,
    private readonly kind: keyof typeof endings = 'component',
  ) {
    this.componentData = { componentName, targetId }
  }

  /** Waits for the component host; the element has to stand in the page by then. */
  async load(until: AbortSignal): Promise<void> {
    await hostLoaded()
    if (until.aborted) return
    if (!isHostThere()) return this.#tellLost(until)
    const data = JSON.stringify(this.componentData)
    // Not with its data: they may hold the user's password.
    debug(`::loadComponent:: ${this.targetId} ${this.componentName}`)
    until.addEventListener('abort', () => this.#end(), { once: true })
    if (this.kind === 'dashboard') {
      const emitter = makeEmitter(this.hear)
      onPage<(name: string, data: string, emitter: unknown) => void>('loadHostDashboard')?.(this.componentName, data, emitter)
    } else {
      const load = onPage<(target: string, data: string, hear: unknown) => typeof this.instance>('loadComponent')
      this.instance = load?.(this.targetId, data, this.hear)
    }
  }

  /** Its user closes what holds the component. */
  leave = (close: () => void): Promise<void> => leaveEntry(this.instance, ZynAlert.mayDrop, close)

  /** The component host was lost on its way. Its user can ask for it again, where the component would be. */
  #tellLost(until: AbortSignal): void {
    const box = Object.assign(document.createElement('div'), { className: 'noComponent' })
    const again = (): void => {
      box.remove()
      void this.load(until)
    }
    render(drawFailure(text.needsNetwork, again), box)
    document.getElementById(this.componentData.targetId)?.append(box)
  }

  /** An event that fails doesn't keep the next one from being heard. */
  private readonly hear = (event: unknown): void => void logged('HostComponentLoader', 'eventHandler', () => this.eventHandler?.(event))

  #end(): void {
    const end = endings[this.kind][this.componentData.cacheComp ?? 'false']
    debug(`::${end}:: ${this.componentName}`)
    logged('HostComponentLoader', end, () => onPage<(name: string) => void>(end)?.(this.componentName))
  }
}

type Emitter = { subscribe(hear: (event: unknown) => void): unknown }

/** Dashboards and their filters tell what happens through an emitter of the component host; empty without one. */
export function makeEmitter(hear: (event: unknown) => void): Emitter | '' {
  const make = onPage('HostPlugin.pluginEvtEmitter')
  if (!make) return ''
  const emitter: Emitter = Reflect.construct(make, [])
  emitter.subscribe(hear)
  return emitter
}
