import { watchNetwork } from '../../../bridges/phone/network.ts'
import { endingWith } from '../../../kit/endingWith.ts'
import { onPage } from '../../../kit/window.ts'
import { hear } from '../news.ts'

type Has = (name: string) => boolean

/** Whether the component host has come. */
export const isHostThere = (): boolean => onPage('HostPlugin.loadPlugin') !== undefined

/** Whether the component host has a screen of that name. A link to a screen that it doesn't have isn't drawn. */
export const hasComponent = (name: string): boolean => onPage<Has>('HostPlugin.has')?.(name) ?? false

/** All dashboards stand in one screen of the component host. */
export const hasDashboards = (): boolean => onPage<Has>('HostDashboard.has')?.('dashboard') ?? false

/** Ends once the component host is there, or can't be had. It comes after the first screen; until then `hasComponent` finds nothing. */
export async function hostLoaded(): Promise<void> {
  await onPage<() => Promise<void>>('loadHostScript')?.()
}

/** Runs once the component host has come, where it isn't there yet: after an outage it is later than the page that leads to its screens. */
export function whenHostComes(run: () => void, until: AbortSignal): void {
  const waiting = endingWith(until)
  const look = async (): Promise<void> => {
    await hostLoaded()
    if (waiting.signal.aborted || !isHostThere()) return
    waiting.abort()
    run()
  }
  if (isHostThere()) return
  watchNetwork(() => void look(), waiting.signal)
  hear('component host loaded', () => void look(), waiting.signal)
  void look()
}
